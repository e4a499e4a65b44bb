// What stays from one match to the next: experience and levels, the day's goals, the month's points, the settings.
import { dayKey } from '../base/days.ts';
import { record as sendRecord } from '../base/host.ts';
import { isTable, keep, readParts, wholeParts } from '../shared/page/kept.ts';
import { counted } from '../shared/paint/texts.ts';
import {
  type Check,
  flag,
  list,
  nullable,
  oneOf,
  record,
  table,
  text,
  whole,
} from '../shared/screens/stored.ts';
import type { Result } from './rules.ts';
import { DIFFICULTIES, type Difficulty, TARGETS, type Target, type Team } from './seats.ts';

/**
 * drawGoals picks by position, so a new order or length changes what a given day draws. The ids
 * are kept in the profile, and isGoals refuses kept goals with an id that is no longer here.
 */
const GOAL_POOL = [
  { id: 'win', text: 'Win a match', needed: 1, xp: 60 },
  { id: 'make', text: "Make your team's bid 3 times", needed: 3, xp: 40 },
  { id: 'nil', text: 'Make a nil bid (you or your partner)', needed: 1, xp: 50 },
  { id: 'tricks', text: 'Take 15 tricks yourself', needed: 15, xp: 40 },
  { id: 'set', text: 'Set the other team twice', needed: 2, xp: 40 },
  { id: 'hands', text: 'Play 6 hands', needed: 6, xp: 30 },
  { id: 'aceS', text: 'Win a trick with the ace of spades', needed: 1, xp: 30 },
  { id: 'cut', text: 'Trump 5 tricks with a spade', needed: 5, xp: 35 },
] as const;
export type GoalId = (typeof GOAL_POOL)[number]['id'];
const GOALS_A_DAY = 3;

export const goalOf = (id: GoalId) => GOAL_POOL.find((kind) => kind.id === id) as (typeof GOAL_POOL)[number];

/** Each with the points that reach it, and the light and the dark tone of its shield. */
export const TIERS = [
  { name: 'Bronze', points: 0, light: '#c07a3e', dark: '#7a4419' },
  { name: 'Silver', points: 300, light: '#c9d2db', dark: '#6b7885' },
  { name: 'Gold', points: 800, light: '#f4c04e', dark: '#9a6b0f' },
  { name: 'Platinum', points: 1600, light: '#72d6c9', dark: '#1f7a70' },
  { name: 'Diamond', points: 3000, light: '#8fb4ff', dark: '#2f4fa8' },
  { name: 'Champion', points: 5000, light: '#d58cff', dark: '#6d2a99' },
] as const;
export type Tier = (typeof TIERS)[number];

/**
 * Takes the last tier whose threshold is reached, so TIERS must stay in rising order: 799 points
 * give Silver, 800 give Gold. The fallback serves points below zero.
 */
export const tierOf = (points: number): Tier => TIERS.findLast((tier) => points >= tier.points) ?? TIERS[0];

const XP = { made: 8, notMade: 3, won: 80, wonSpecial: 120, lost: 25 };
const POINTS = { made: 10, set: 10, nil: 25, won: 100, wonSpecial: 150, lost: 25 };

export interface Settings {
  target: Target;
  diff: Difficulty;
  speed: 'normal' | 'fast';
  sound: boolean;
  /** A colour for each suit, instead of red and black. */
  four: boolean;
}

interface Goal {
  id: GoalId;
  have: number;
  done: boolean;
}

export interface Profile {
  xp: number;
  wins: number;
  losses: number;
  /** Matches begun. */
  matches: number;
  hands: number;
  nilsMade: number;
  /** Points by month, "YYYY-MM". */
  season: Record<string, number>;
  goals: { day: string; list: Goal[] } | null;
  settings: Settings;
}

const KEY = 'spades.profile';
/** More than anybody can reach, and still soon counted. */
const count = whole(0, 1e9);

const hasGoals = nullable(
  record({
    day: text,
    list: list(record({ id: oneOf(...GOAL_POOL.map(({ id }) => id)), have: count, done: flag }), GOALS_A_DAY),
  }),
);
/**
 * Beyond the form, the ids must be three different ones, as drawGoals leaves them. For null the
 * set is built from undefined and has size 0, which lets null through.
 */
const isGoals: Check<Profile['goals']> = (value): value is Profile['goals'] =>
  hasGoals(value) && new Set(value?.list.map(({ id }) => id)).size === (value ? GOALS_A_DAY : 0);

function readProfile(): Profile {
  const profile = readParts<Profile>(
    KEY,
    {
      xp: count,
      wins: count,
      losses: count,
      matches: count,
      hands: count,
      nilsMade: count,
      season: table(count),
      goals: isGoals,
      // Looked at below, one by one.
      settings: isTable as Check<unknown> as Check<Settings>,
    },
    {
      xp: 0,
      wins: 0,
      losses: 0,
      matches: 0,
      hands: 0,
      nilsMade: 0,
      season: {},
      goals: null,
      settings: {} as Settings,
    },
  );
  profile.settings = wholeParts<Settings>(
    profile.settings,
    {
      target: oneOf(...TARGETS),
      diff: oneOf(...DIFFICULTIES),
      speed: oneOf('normal', 'fast'),
      sound: flag,
      four: flag,
    },
    { target: 500, diff: 'normal', speed: 'normal', sound: true, four: true },
  );
  return profile;
}

/** The first level needs 100, each further one 50 more than the one before. */
export function levelInfo(xp: number): { level: number; have: number; needed: number } {
  // Of 300 XP, level 1 takes 100 and level 2 takes 150, which leaves level 3 with 50 of the 200 it
  // needs.
  let [level, have] = [1, xp];
  const needed = () => 50 * level + 50;
  while (have >= needed()) {
    // The cost must come off before the level rises, since needed() reads the level as it is at
    // that moment.
    have -= needed();
    level += 1;
  }
  return { level, have, needed: needed() };
}

/** "Wed Jan 01 2025": the day's goals are drawn from these letters, the same for everyone. */
const dayText = (date: Date) => date.toDateString();

/**
 * Hashes the day's letters into a seed, then steps the seed once for each goal. The same text
 * gives the same goals in the same order.
 */
function drawGoals(day: string): GoalId[] {
  let seed = 7;
  // Math.imul can give a negative number; the unsigned shift brings the seed back into 0 to 2^32 −
  // 1, so the remainder below is a valid index.
  for (const letter of day) seed = (Math.imul(seed, 31) + letter.charCodeAt(0)) >>> 0;
  const pool = GOAL_POOL.map(({ id }) => id);
  return Array.from({ length: GOALS_A_DAY }, () => {
    seed = (Math.imul(seed, 1103515245) + 12345) >>> 0;
    // Taking the drawn id out of the pool keeps a goal from coming twice; the divisor shrinks from
    // 8 to 7 to 6.
    return pool.splice(seed % pool.length, 1)[0] as GoalId;
  });
}

export const recordOf = ({ wins, losses }: Profile): string =>
  `${counted(wins, 'win')}, ${counted(losses, 'loss', 'losses')}`;

export const monthKey = (date = new Date()): string => dayKey(date).slice(0, 7);

export interface MatchEnd {
  won: boolean;
  /**
   * The match's own share: XP from a goal that the win completes comes on top and isn't counted
   * here.
   */
  xp: number;
  pts: number;
  /** The new tier's name. */
  promoted: string | undefined;
  levelUp: number | undefined;
}

export interface Progress {
  readonly profile: Profile;
  readonly level: number;
  saveProf(): void;
  todayGoals(): readonly Goal[];
  /** Something that a goal may count has happened so many times. */
  goal(id: GoalId, amount?: number): void;
  seasonPts(): number;
  endHand(us: Result, them: Result): void;
  endMatch(winner: Team, special: boolean): MatchEnd;
}

/** `levelUp` and `goalDone` are told of good news. */
export function openProgress(news: { levelUp(level: number): void; goalDone(text: string): void }): Progress {
  // One object for as long as the progress is open: callers reach it as profile, and what they
  // change there is kept at the next saveProf.
  const profile = readProfile();
  const saveProf = () => keep(KEY, profile);
  const levelNow = () => levelInfo(profile.xp).level;
  // A month without an entry counts as 0, so points and tier start afresh with a new month.
  const seasonPts = () => profile.season[monthKey()] ?? 0;

  // A gain that crosses several levels is told once, with the last of them. Nothing is saved here;
  // the callers do that afterwards.
  function addXP(xp: number): void {
    const before = levelNow();
    profile.xp += xp;
    if (levelNow() > before) news.levelUp(levelNow());
  }

  function addSeason(points: number): void {
    profile.season[monthKey()] = seasonPts() + points;
  }

  function todayGoals(): Goal[] {
    const day = dayText(new Date());
    // On another local day the old list is replaced, unfinished progress included, and the new one
    // is saved at once.
    if (profile.goals?.day !== day) {
      profile.goals = { day, list: drawGoals(day).map((id) => ({ id, have: 0, done: false })) };
      saveProf();
    }
    return profile.goals.list;
  }

  function goal(id: GoalId, amount = 1): void {
    // A goal that wasn't drawn today, or is done already, is passed over, so its XP is paid once a
    // day at most.
    const own = todayGoals().find((one) => one.id === id && !one.done);
    if (!own) return;
    const { needed, xp, text } = goalOf(id);
    // Capped so that the test for equality below can't be jumped over: 14 tricks and 3 more give
    // 15, not 17.
    own.have = Math.min(needed, own.have + amount);
    own.done = own.have === needed;
    if (own.done) {
      addXP(xp);
      news.goalDone(`Goal done: ${text}  +${xp} XP`);
    }
    saveProf();
  }

  return {
    profile,
    get level() {
      return levelNow();
    },
    saveProf,
    todayGoals,
    goal,
    seasonPts,
    // A bid made, the others set and one nil made bring 10 + 10 + 25 = 45 season points. When both
    // partners bid nil, made is false, so the hand brings the smaller XP even if both nils hold.
    // The save at the end is needed because goal saves before the points and XP are added.
    endHand(us, them) {
      profile.hands += 1;
      goal('hands');
      if (us.made) goal('make');
      if (them.set) goal('set');
      if (us.nilMade) goal('nil', us.nilMade);
      addSeason((us.made ? POINTS.made : 0) + (them.set ? POINTS.set : 0) + POINTS.nil * us.nilMade);
      addXP(us.made ? XP.made : XP.notMade);
      profile.nilsMade += us.nilMade;
      saveProf();
    },
    endMatch(winner, special) {
      // Read before anything is added, to compare with at the end. The level has to come before
      // goal('win'), whose XP can raise it too.
      const [tier, level] = [tierOf(seasonPts()), levelNow()];
      const won = winner === 0;
      const kind = won ? (special ? 'wonSpecial' : 'won') : 'lost';
      if (won) {
        profile.wins += 1;
        goal('win');
      } else profile.losses += 1;
      addXP(XP[kind]);
      addSeason(POINTS[kind]);
      saveProf();
      sendRecord('spades', profile.wins);
      // Tiers are compared as objects, which works because tierOf returns the entries of TIERS
      // themselves.
      const now = tierOf(seasonPts());
      return {
        won,
        xp: XP[kind],
        pts: POINTS[kind],
        promoted: now === tier ? undefined : now.name,
        levelUp: levelNow() > level ? levelNow() : undefined,
      };
    },
  };
}
