// The enemies and the powers, with all their numbers.

export interface EnemyKind {
  name: string;
  /** Health at the start of a run; it grows with the clock. */
  hp: number;
  /** Units per second. */
  spd: number;
  /** Damage per second of contact. */
  dps: number;
  /** The body's radius. */
  size: number;
  color: string;
  /** The value of the gem that it drops. */
  xp: number;
}

export const [GRUNT, SPRINTER, BRUTE, HUNTER] = [0, 1, 2, 3] as const;

export const ENEMY_KINDS: readonly EnemyKind[] = [
  { name: 'grunt', hp: 3, spd: 3.1, dps: 6, size: 0.5, color: '#b35cff', xp: 1 },
  { name: 'sprinter', hp: 2, spd: 5.2, dps: 5, size: 0.38, color: '#ff7a2b', xp: 1 },
  { name: 'brute', hp: 18, spd: 2.1, dps: 15, size: 0.85, color: '#3bd16b', xp: 4 },
  { name: 'hunter', hp: 6, spd: 3.6, dps: 9, size: 0.55, color: '#ff3b8a', xp: 2 },
];

export interface Power {
  icon: string;
  name: string;
  text: string;
  max: number;
}

export const POWERS = {
  dmg: { icon: '⚔', name: 'Sharper Shots', text: '+30% damage', max: 6 },
  rate: { icon: '⚡', name: 'Rapid Fire', text: 'Shoot 20% faster', max: 6 },
  multi: { icon: '✳', name: 'Multi Shot', text: '+1 bullet each shot', max: 4 },
  pierce: { icon: '🏹', name: 'Piercing', text: 'Bullets pass through +1 enemy', max: 3 },
  blades: { icon: '🌀', name: 'Orbit Blades', text: '+1 spinning blade around you', max: 6 },
  nova: { icon: '💥', name: 'Shock Nova', text: 'A blast wave hits all enemies near you', max: 5 },
  zap: { icon: '🌩', name: 'Chain Lightning', text: 'Lightning strikes random enemies', max: 5 },
  speed: { icon: '👟', name: 'Swift Boots', text: '+12% move speed', max: 4 },
  heart: { icon: '❤', name: 'Big Heart', text: '+25 max health, full heal', max: 5 },
  magnet: { icon: '🧲', name: 'Gem Magnet', text: 'Pull gems from further away', max: 4 },
  regen: { icon: '🌿', name: 'Regeneration', text: 'Heal 1 health every second', max: 3 },
} as const satisfies Record<string, Power>;

export type PowerKey = keyof typeof POWERS;
export const POWER_KEYS = Object.keys(POWERS) as PowerKey[];
