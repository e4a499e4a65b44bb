// What is acted out. Each entry can be played without a word and without props, and a ten-year-old in Karachi, Delhi,
// Toronto or Leeds knows it. Easy entries are single words of up to 13 letters, the others have up to 34 characters.
// No entry comes twice, nor does its near twin.

export interface Category {
  /**
   * Plays no part in choosing: entriesOf finds a category by its place in CATS. Each dealt entry
   * points to its whole category, so the name and the icon can be had from any word in the deck
   * without a search. All the entries of a category share this one object, so a change to it would
   * show on every one of them.
   */
  name: string;
  /**
   * One sign to the eye, but not one character to the code: the map of Places has a length of 3,
   * the paw of Animals 2 and the ball of Sports 1. Draw it whole, and don't cut it or measure it
   * by its length.
   */
  icon: string;
  /** Dealt at every skill. */
  easy: readonly string[];
  /** Dealt to those who want it harder. */
  more: readonly string[];
}

/**
 * Cuts a text at its bars. The texts run over several lines, so a piece can arrive as a line
 * break, spaces and "crocodile"; trimming leaves the word alone. The filter drops empty pieces, so
 * a doubled bar or one at the end does no harm. Trimming works only at the ends: an entry broken
 * across two lines would keep the break and the indentation inside it, so keep each on one line. A
 * forgotten bar joins two neighbours into one entry, which the counts in the test bring to light.
 */
const entries = (text: string): string[] =>
  text
    .split('|')
    .map((entry) => entry.trim())
    .filter(Boolean);

/**
 * Splits both texts once, when the module loads; openDeck later only reads the finished lists. The
 * two texts are both plain strings, so the compiler won't notice if they are swapped: the easy one
 * comes first. Lengths and repeats aren't checked here but in the test. Each category needs at
 * least one easy entry, because at the lowest skill the deck is filled from those alone, and next
 * takes a card after filling without looking whether there is one.
 */
const category = (name: string, icon: string, easy: string, more: string): Category => ({
  name,
  icon,
  easy: entries(easy),
  more: entries(more),
});

/**
 * The order counts: entriesOf numbers the categories from 1, so 1 is Animals and 9 Movie Moments,
 * and one put in between shifts all that follow. The test lists the sizes in the same order and
 * has to change with every entry added or removed. Category 9 deals 20 words at Beginner and 50 at
 * the other skills; all categories together deal 292 and 512. An entry must be unique across the
 * whole table, not just in its category, or a deck of all categories would hold it twice.
 */
export const CATS: readonly Category[] = [
  category(
    'Animals',
    '🐾',
    `cat | dog | elephant | monkey | snake | lion | frog | chicken | rabbit | horse | cow | duck | penguin | kangaroo |
     crocodile | giraffe | bear | spider | butterfly | fish | owl | goat | camel | crab | shark | bee | turtle | mouse |
     eagle | peacock | snail | octopus | parrot | flamingo | hedgehog | mosquito | squirrel | wolf`,
    `a cat stuck up a tree | a dog chasing its tail | a hen laying an egg | a cobra dancing to a flute |
     an elephant taking a shower | a spider spinning its web | woodpecker | chameleon | a sheep getting a haircut |
     sloth | a kitten with a ball of wool | a parrot that copies everyone | a horse jumping a fence |
     a penguin sliding on its belly | a gorilla beating its chest | a meerkat keeping watch | a hamster in its wheel |
     an ostrich hiding its head | jellyfish | a puppy learning to sit | a mole digging a tunnel |
     a camel that won't get up | a bear scratching its back | a fly that won't go away`,
  ),
  category(
    'Actions',
    '🏃',
    `sleeping | eating | crying | laughing | running | jumping | dancing | singing | reading | writing | driving |
     digging | climbing | painting | sneezing | yawning | whispering | clapping | knitting | sweeping | juggling |
     hiding | crawling | drinking | waving | pushing | stretching | typing | shivering | limping | whistling |
     tiptoeing | marching | hammering`,
    `blowing up a balloon | walking a tightrope | rocking a baby to sleep | looking for lost keys | flying a kite |
     untangling a long string | taking a selfie | wrapping a present | walking against a strong wind |
     threading a needle | putting up a tent | tying your shoelaces | brushing your teeth | slipping on a banana peel |
     hanging out the washing | parking in a tiny space | building a snowman | milking a cow |
     pumping up a bicycle tyre | crossing a busy road | closing an overfull suitcase | learning to ride a bicycle |
     opening a jar that is stuck | rowing a leaky boat | trying on shoes that are too small |
     pulling out a wobbly tooth | watering the plants | having a pillow fight | stepping in a puddle |
     waiting for a late bus`,
  ),
  category(
    'Jobs',
    '👷',
    `doctor | teacher | dentist | barber | chef | farmer | pilot | firefighter | detective | builder | plumber |
     tailor | waiter | soldier | magician | clown | photographer | gardener | astronaut | postman | judge | butcher |
     baker | carpenter | mechanic | reporter | scientist | cashier | drummer | sailor | vet | model | lifeguard |
     shepherd`,
    `window cleaner | traffic police officer | rickshaw driver | tea seller | orchestra conductor | lion tamer |
     newsreader | weather presenter | tour guide | dog walker | film director | secret agent | flight attendant |
     brain surgeon | piano tuner | lighthouse keeper | deep-sea diver | beekeeper | glass blower | auctioneer |
     blacksmith | puppeteer | sculptor | bodyguard`,
  ),
  category(
    'Sports',
    '⚽',
    `cricket | football | tennis | boxing | swimming | basketball | golf | hockey | bowling | skiing | surfing |
     archery | cycling | karate | badminton | volleyball | wrestling | skating | diving | weightlifting | fencing |
     yoga | rugby | baseball | skateboarding | snooker | darts | hurdles | fishing`,
    `kabaddi | curling | saving a penalty | hitting a six | dropping an easy catch | running a marathon | tug of war |
     cheerleading | pole vault | throwing a javelin | playing polo on a horse | egg and spoon race | sack race |
     bobsleigh | a referee showing a red card | slam dunk | white-water rafting | skydiving | shot put |
     lifting the trophy | trampolining | bungee jumping | hula hoop | a golf ball stuck in the sand`,
  ),
  category(
    'Food',
    '🍕',
    `pizza | banana | spaghetti | lollipop | apple | soup | burger | popcorn | egg | onion | watermelon | coconut |
     corn | lemon | chilli | sandwich | honey | milk | tea | cake | chocolate | toast | orange | mango | pancake |
     carrot | rice | salad | jelly | cheese | chapati | samosa | kebab | grapes | pineapple | peanut | ketchup |
     doughnut | yoghurt`,
    `a milkshake too thick to drink | a melting ice cream | noodles with chopsticks | peeling a hot potato | chewing gum |
     blowing out birthday candles | rolling out dough | a fizzy drink that sprays | barbecue | fish and chips |
     hot porridge | freshly squeezed juice | a huge plate of biryani | spicy curry | sharing the last biscuit |
     maple syrup | a picnic full of ants | breakfast in bed | stirring a very big pot | picking out the raisins |
     brain freeze | an all-you-can-eat buffet | licking the mixing bowl`,
  ),
  category(
    'Things at Home',
    '🏠',
    `door | window | mirror | telephone | television | lamp | clock | pillow | blanket | sofa | iron | kettle |
     fridge | scissors | umbrella | comb | towel | soap | ladder | fan | bucket | spoon | glasses | socks | gloves |
     belt | stairs | shower | doorbell | guitar | piano | microwave | blender | headphones | backpack | sponge |
     scarf | perfume`,
    `washing machine | vacuum cleaner | hair dryer | rocking chair | remote control | light bulb | a dripping tap |
     smoke alarm | bathroom scales | sewing machine | tin opener | pressure cooker | garden hose | a wobbly table |
     coat hanger | mouse trap | paper shredder | jigsaw puzzle | fire extinguisher | pepper mill | exercise bike |
     a drawer that won't open | tape measure | lawnmower`,
  ),
  category(
    'Places',
    '🗺️',
    `school | beach | hospital | zoo | library | airport | park | market | cinema | supermarket | bank | kitchen |
     museum | desert | jungle | mountain | island | castle | circus | hotel | playground | stadium | prison | bridge |
     cave | gym | igloo | volcano | office | river | station`,
    `haunted house | a muddy field | car wash | roller coaster | petrol station | a crowded train | a submarine |
     the North Pole | the Eiffel Tower | the Taj Mahal | Niagara Falls | the pyramids of Egypt |
     the Leaning Tower of Pisa | a hall of mirrors | traffic jam | recording studio | ice rink | a lift that is stuck |
     a revolving door | treehouse | the edge of a cliff | a fancy restaurant | outer space`,
  ),
  category(
    'Feelings',
    '😊',
    `happy | sad | angry | scared | tired | hungry | thirsty | cold | hot | shy | proud | bored | surprised | excited |
     jealous | confused | nervous | brave | lonely | sick | dizzy | silly | disgusted | embarrassed | calm | guilty |
     curious | itchy | impatient`,
    `homesick | seasick | stage fright | butterflies in your stomach | jumping for joy | afraid of heights |
     missing your best friend | lost for words | star-struck | trying not to laugh | too full to move |
     waiting for exam results | hating your new haircut | bursting with a secret | sulking |
     pretending to like a present | suspicious | in a terrible hurry`,
  ),
  category(
    'Movie Moments',
    '🎬',
    `superhero | pirate | zombie | robot | ghost | alien | princess | cowboy | ninja | vampire | mummy | dragon |
     wizard | mermaid | genie | king | giant | knight | treasure | explosion`,
    `car chase | slow-motion fight | riding into the sunset | sword fight on a ship | swinging on a jungle vine |
     dodging laser beams | dancing in the rain | the villain's evil laugh | running from a giant boulder |
     sinking in quicksand | rocket lift-off | walking on the moon | a mad scientist's experiment |
     the glass slipper fits | a magic carpet ride | escaping down a rope of sheets | hanging from a helicopter |
     waking up with superpowers | turning into a werewolf | jumping onto a moving train | a tearful award speech |
     long-lost brothers meet again | stopping the wedding just in time | a dinosaur on the loose |
     shrinking to the size of an ant | a monster under the bed | a false moustache falls off |
     pulling a sword from a stone | a time machine | a secret door behind the books`,
  ),
];
