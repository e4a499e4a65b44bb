// The words that made-up channels are named with, by language.

export const GENRES = [
  'General',
  'News',
  'Entertainment',
  'Music',
  'Sports',
  'Movies',
  'Series',
  'Kids',
  'Documentary',
  'Religious',
  'Culture',
  'Education',
  'Cooking',
  'Travel',
  'Business',
] as const;

/**
 * Taken from the list itself, so a genre added there is part of the type at once. The word lists
 * below are not checked against it and need their new word by hand.
 */
export type Genre = (typeof GENRES)[number];

/**
 * The two lists are used differently: brands are a free choice in any number, while a genre word
 * has meaning only through its position.
 */
interface Words {
  /** What a station calls itself. */
  brands: readonly string[];
  /** What stands behind it, in the order of GENRES. */
  genres: readonly string[];
}

/**
 * Brands are split at spaces and genres at commas, so a brand must be a single word, while a genre
 * could have several. Spaces after a comma would stay in the word.
 */
const words = (brands: string, genres: string): Words => ({
  brands: brands.split(' '),
  genres: genres.split(','),
});

/**
 * Fifteen genre words match GENRES one by one: Movies, at index 5, gives "Cinema", and
 * Documentary, at 8, gives "Atlas". Leaving one out raises no type error, but moves all that
 * follow: without "Faith", religious stations would be called "Arts" and business ones would have
 * no word.
 */
const ENGLISH = words(
  'Northlight Harbour Beacon Lantern Maple Quarry Kestrel Juniper Copper Tideway Meadow Foxglove Anvil Orchard Larkspur Bramble Pinewood Silverline Wayfarer Cobalt Hearth Millstone Saltmarsh Thistle',
  'TV,News,Plus,Music,Sports,Cinema,Drama,Kids,Atlas,Faith,Arts,Learning,Kitchen,Voyages,Markets',
);
/**
 * Catalan uses this same object, so a change to these words shows in both languages.
 */
const SPANISH = words(
  'Mirador Lucero Girasol Sendero Encina Marea Farolito Brisa Colibrí Olivar Cántaro Alameda Jacaranda Puente Almendro Veleta Cometa Ribera',
  'TV,Noticias,Plus,Música,Deportes,Cine,Novelas,Peques,Documental,Fe,Cultura,Educa,Cocina,Viajes,Negocios',
);
const FRENCH = words(
  'Lanterne Rivage Boussole Mistral Verger Girouette Coquelicot Clairière Passerelle Tilleul Alizé Hirondelle Méridien Phare',
  'TV,Infos,Plus,Musique,Sport,Cinéma,Séries,Jeunesse,Docs,Foi,Culture,Savoirs,Cuisine,Voyages,Éco',
);
const PORTUGUESE = words(
  'Farol Jangada Aurora Ipê Cajueiro Maresia Andorinha Ribeira Girassol Moinho Azulejo Varanda Candeia',
  'TV,Notícias,Mais,Música,Esportes,Cinema,Novelas,Criança,Documentário,Fé,Cultura,Educa,Sabores,Viagens,Negócios',
);
const GERMAN = words(
  'Leuchtturm Kastanie Nordwind Brücke Laterne Fuchsbau Bergblick Mühlrad Linde Kompass Zugvogel Wiesengrund',
  'TV,Nachrichten,Plus,Musik,Sport,Film,Serie,Kinder,Doku,Kirche,Kultur,Wissen,Küche,Reise,Wirtschaft',
);
const ITALIAN = words(
  'Lanterna Girandola Ulivo Rondine Mulino Terrazza Faro Maestrale Ginestra Arcobaleno Cortile Vento',
  'TV,Notizie,Più,Musica,Sport,Cinema,Serie,Bimbi,Documentari,Fede,Cultura,Sapere,Cucina,Viaggi,Economia',
);
const ARABIC = words(
  'Manara Nakhla Qamar Yasmin Safina Nawras Zaytoun Waha Shurfa Nasim Fanous Najma Ghadeer',
  'TV,Akhbar,Plus,Tarab,Riyada,Aflam,Drama,Atfal,Wathaiqi,Noor,Thaqafa,Taaleem,Matbakh,Rihla,Iqtisad',
);
/**
 * Shared by Russian, Ukrainian, Belarusian, Bulgarian and Serbian, and written in Latin letters
 * like the other lists here.
 */
const SLAVIC = words(
  'Mayak Berezka Zarya Rodnik Fonar Most Klyon Sever Vetka Ozero Lastochka Ryabina',
  'TV,Novosti,Plus,Muzyka,Sport,Kino,Serial,Deti,Doku,Vera,Kultura,Znanie,Kukhnya,Puteshestvie,Biznes',
);
const TURKISH = words(
  'Fener Çınar Martı Pusula Köprü Nar Rüzgar Kardelen Yakamoz Zeytin',
  'TV,Haber,Plus,Müzik,Spor,Sinema,Dizi,Çocuk,Belgesel,Huzur,Kültür,Eğitim,Mutfak,Gezi,Ekonomi',
);
const PERSIAN = words(
  'Fanoos Sarv Baran Simorgh Anar Mahtab Parastoo Kavir Pol Nasim',
  'TV,Khabar,Plus,Musighi,Varzesh,Film,Serial,Koodak,Mostanad,Noor,Farhang,Danesh,Ashpazi,Safar,Eghtesad',
);
/**
 * Serves Nepali, Bengali and the spelling "Panjabi" as well. The spelling "Punjabi" leads to the
 * Urdu words instead, so the two are not interchangeable as keys.
 */
const HINDI = words(
  'Jharna Deepak Patang Surya Mor Kamal Saanjh Aangan Nadi Tara Chandni Jugnu Rangoli Sarovar Kiran Pallav',
  'TV,Samachar,Plus,Sangeet,Khel,Filmi,Kahani,Bachpan,Safarnama,Bhakti,Kala,Gyaan,Rasoi,Yatra,Vyapar',
);
const URDU = words(
  'Chiragh Dareecha Subh Mehfil Charagh Aangan Parwaaz Roshni Sitara Baagh Lehar Manzil Kinara Shaam Naqsh Dhanak',
  'TV,Khabar,Plus,Naghma,Maidan,Filmi,Kahani,Bachpan,Duniya,Noor,Adab,Ilm,Dastarkhwan,Safar,Karobar',
);
const INDONESIAN = words(
  'Mercusuar Melati Nusa Rajawali Pelita Embun Layar Kenari Bambu Samudra',
  'TV,Berita,Plus,Musik,Olahraga,Film,Sinetron,Anak,Jelajah,Iman,Budaya,Ilmu,Dapur,Wisata,Bisnis',
);
/**
 * The fallback for any language without a row in the table below. Its genre words follow the same
 * order as the others, with "24" standing for News.
 */
const OTHER = words(
  'Lumo Nordika Velia Tamaro Kivela Orlo Sanda Mirano Talvi Zoria Ovara Brevka Selja Arkada Vindra Kalea',
  'TV,24,Plus,Music,Sport,Film,Series,Kids,Doc,Vera,Art,Edu,Gusto,Tour,Biz',
);

/**
 * Keys must match the language name letter for letter: "Urdu" finds its words, while "urdu" ends
 * up with OTHER. Related languages point to one shared object instead of holding copies.
 */
const BY_LANGUAGE: Readonly<Record<string, Words>> = {
  English: ENGLISH,
  Spanish: SPANISH,
  Catalan: SPANISH,
  French: FRENCH,
  Portuguese: PORTUGUESE,
  German: GERMAN,
  Italian: ITALIAN,
  Arabic: ARABIC,
  Russian: SLAVIC,
  Ukrainian: SLAVIC,
  Belarusian: SLAVIC,
  Bulgarian: SLAVIC,
  Serbian: SLAVIC,
  Turkish: TURKISH,
  Azerbaijani: TURKISH,
  Persian: PERSIAN,
  Dari: PERSIAN,
  Tajik: PERSIAN,
  Hindi: HINDI,
  Panjabi: HINDI,
  Nepali: HINDI,
  Bengali: HINDI,
  Urdu: URDU,
  Punjabi: URDU,
  Sindhi: URDU,
  Indonesian: INDONESIAN,
  Malay: INDONESIAN,
};

/**
 * Gives the shared object itself, so callers must treat it as read-only, as its type asks. An
 * unknown language is no error: it gets OTHER, so a caller has words in every case.
 */
export const wordsOf = (language: string): Words => BY_LANGUAGE[language] ?? OTHER;

/** American stations are known by their letters and their town. */
export const TOWNS = {
  first: ['Maple', 'Cedar', 'Silver', 'Prairie', 'Eagle', 'Granite', 'Willow', 'Red', 'Clear', 'Copper'],
  last: ['Falls', 'Ridge', 'Springs', 'Harbor', 'Junction', 'Valley', 'Bluff', 'Crossing', 'Hollow', 'Bay'],
};
