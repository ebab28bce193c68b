namespace GlassTide.Tests;

/// <summary>
/// A fight by the battle's formulas without its stage: gauges, chains, elements, specials and the common states. Good enough to tell
/// whether a quest can be won and how long it takes. The player chains whoever is ready and ends with a special when a bar is full.
/// </summary>
sealed class Skirmish
{
    const float Step = .1f, Tempo = 8.33f, ChainWait = 1.2f;
    static readonly float[] Chain = [1, 1.4f, 2, 2.8f, 4];

    public sealed class Fighter
    {
        public required CharaInfo Who;
        public required PersonalityInfo Card;
        public int CardLevel, SpecialRate;
        public float Hp, MaxHp, Atk, Def, Agi, Gauge, StateTime, Sleep, Regene;
        public (float Atk, float Def, float Agi) State;

        public bool IsAlive => Hp > 0;

        public float Speed => State.Agi * State.Agi * (Math.Min(Agi, 255) + 10) / Tempo;

        public void Begin(bool first)
        {
            if (first)
                (Hp, MaxHp) = (Who.m_hp, Who.m_hp);
            (Atk, Def, Agi) = (Who.m_offense, Who.m_defense, Who.m_spd);
            (State, StateTime, Sleep, Regene, Gauge) = ((1, 1, 1), 0, 0, 0, 30);
        }
    }

    readonly Fighter[] team;
    Fighter[] foes = [];
    float bars, busy, waited, sinceTick;

    public float Seconds { get; private set; }

    public Skirmish(Fighter[] team) => this.team = team;

    /// <summary>Plays all waves; false when everybody fell or the time is over.</summary>
    public bool Win(IEnumerable<Fighter[]> waves, float limit)
    {
        foreach (var fighter in team)
            fighter.Begin(true);
        foreach (var wave in waves)
        {
            foes = wave;
            foreach (var foe in foes)
                foe.Begin(true);
            foreach (var fighter in team.Where(fighter => fighter.IsAlive))
            {
                fighter.Begin(false);
                Skill(fighter);
            }
            busy = 0;
            while (foes.Any(foe => foe.IsAlive))
            {
                if (!team.Any(fighter => fighter.IsAlive) || Seconds > limit)
                    return false;
                Tick();
            }
        }
        return true;
    }

    void Tick()
    {
        Seconds += Step;
        busy -= Step;
        sinceTick += Step;
        foreach (var unit in team.Concat(foes).Where(unit => unit.IsAlive))
        {
            if ((unit.Sleep -= Step) <= 0)
                unit.Gauge = Math.Min(100, unit.Gauge + unit.Speed * Step);
            if ((unit.StateTime -= Step) <= 0)
                unit.State = (1, 1, 1);
            if (sinceTick >= 3)
                unit.Hp = Math.Min(unit.MaxHp, unit.Hp + unit.Regene * unit.MaxHp);
        }
        if (sinceTick >= 3)
            sinceTick = 0;
        if (busy > 0)
            return;
        if (foes.FirstOrDefault(foe => foe.IsAlive && foe.Gauge >= 100) is { } enemy)
        {
            Act(enemy, Chance.Range(0, 100) < enemy.SpecialRate, 0, foes, team);
            return;
        }
        var ready = team.Where(fighter => fighter.IsAlive && fighter.Gauge >= 100).Take(5).ToList();
        waited = ready.Count == 0 ? 0 : waited + Step;
        if (ready.Count == 0 || ready.Count < 3 && waited < ChainWait)
            return;
        waited = 0;
        for (int i = 0; i < ready.Count; i++)
        {
            bool special = i == ready.Count - 1 && bars >= 1 && ready[i].Card.m_specialMagic.m_id != "";
            if (special)
                bars--;
            Act(ready[i], special, i, team, foes);
        }
    }

    void Act(Fighter actor, bool special, int link, Fighter[] own, Fighter[] others)
    {
        actor.Gauge = 0;
        var slot = special ? actor.Card.m_specialMagic : actor.Card.m_normalMagic;
        var magic = MagicInfo.Find(slot.m_id)!;
        float ratio = slot.CalcAttackRatio(actor.CardLevel);
        busy = Math.Max(busy, 0) + (link == 0 ? magic.m_damageFrameTotal : magic.m_damageFrameNextLink) / 30f + (special ? 2 : 0);
        foreach (var target in Targets(magic.m_magic_status.m_scope, actor, own, others))
        {
            if (magic.m_type == MagicData.typeID.attack)
                Hit(actor, target, magic, ratio, special, link, own == team);
            else if (magic.m_type == MagicData.typeID.recover)
                target.Hp = Math.Min(target.MaxHp, target.Hp + target.MaxHp * ratio * Chain[link] * magic.m_magic_status.m_percent / 100);
            Change(target, magic.m_magic_status);
        }
        if (magic.m_magic_sub_status.m_status != CharaInfo.Status.None)
            foreach (var target in Targets(magic.m_magic_sub_status.m_scope, actor, own, others))
                Change(target, magic.m_magic_sub_status);
    }

    /// <summary>Players finish one enemy after the other; enemies strike anywhere.</summary>
    Fighter[] Targets(MagicData.scopeID scope, Fighter actor, Fighter[] own, Fighter[] others)
    {
        bool friendly = scope is MagicData.scopeID.friend or MagicData.scopeID.friendAll or MagicData.scopeID.myself;
        var side = (friendly ? own : others).Where(unit => unit.IsAlive).ToArray();
        return scope switch
        {
            _ when side.Length == 0 => [],
            MagicData.scopeID.myself => [actor],
            MagicData.scopeID.friend => [side.MinBy(unit => unit.Hp / unit.MaxHp)!],
            MagicData.scopeID.enemy => [own == team ? side[0] : side[Chance.Range(0, side.Length)]],
            _ => side,
        };
    }

    void Hit(Fighter actor, Fighter target, MagicInfo magic, float ratio, bool special, int link, bool byPlayer)
    {
        float power = ratio * magic.m_pow + actor.Atk;
        float Draw() => Chance.Range(magic.m_damageMin, magic.m_damageMax);
        float merit = Merit(actor.Card.m_element, target.Card.m_element);
        double damage = Math.Max(0, merit * Draw() * (power - target.Def)) + Draw() * power / 24;
        damage = Math.Max(0, damage - (target.State.Def - 1) * damage) * actor.State.Atk * Chain[link];
        target.Hp -= (int)damage;
        target.Sleep = 0;
        double share = damage / target.MaxHp;
        if (byPlayer && !special)
            bars = Math.Min(3, bars + (float)(link == 0 ? Math.Min(share, .1) : (link + 1) * Math.Min(share, .2)));
    }

    /// <summary>Magic beats Military beats Spirit beats Magic; Light and Darkness beat each other.</summary>
    static float Merit(PersonalityInfo.Element attacker, PersonalityInfo.Element target) => ((int)attacker, (int)target) switch
    {
        (1, 2) or (2, 3) or (3, 1) or (4, 5) or (5, 4) => 1.5f,
        (2, 1) or (3, 2) or (1, 3) => .75f,
        _ => 1,
    };

    static void Change(Fighter target, MagicInfo.MagicStatus state)
    {
        float share = state.m_percent / 100f;
        float time = state.m_statusKeepTime > 0 ? state.m_statusKeepTime : BattleCtrlParam2.GetStatusKeepTime();
        (float Atk, float Def, float Agi) strength = (1, 1, 1);
        switch (state.m_status)
        {
            case CharaInfo.Status.Stun: target.Gauge = Math.Max(0, target.Gauge - share * 100); return;
            case CharaInfo.Status.StunUp: target.Gauge = Math.Min(100, target.Gauge + share * 100); return;
            case CharaInfo.Status.Regene: target.Regene = share * share; return;
            case CharaInfo.Status.Sleep or CharaInfo.Status.Stop: target.Sleep = time; return;
            case CharaInfo.Status.AgiUp: strength.Agi += share; break;
            case CharaInfo.Status.AgiDown: strength.Agi -= share; break;
            case CharaInfo.Status.OffenseUp: strength.Atk += share; break;
            case CharaInfo.Status.OffenseDown: strength.Atk -= share; break;
            case CharaInfo.Status.DefenseUp: strength.Def += share; break;
            case CharaInfo.Status.DefenseDown: strength.Def -= share; break;
            default: return;
        }
        (target.State, target.StateTime) = (strength, time); // one at a time: the newest replaces what was there
    }

    void Skill(Fighter owner)
    {
        if (SkillInfo.Find(owner.Card.m_skillId)?.m_param is not [var effect, ..])
            return;
        float share = SkillInfo.CalcSkillPower(1, effect.m_growRate, effect.m_value, effect.m_percent) / 100;
        var targets = effect.m_scope![0].m_type switch
        {
            ScopeType.Type.Myself => [owner],
            ScopeType.Type.EnemyAll => foes,
            _ => team,
        };
        foreach (var target in targets.Where(target => target.IsAlive))
            switch (effect.m_type)
            {
                case ParamType.Type.Offense: target.Atk *= 1 + share; break;
                case ParamType.Type.Defense: target.Def *= 1 + share; break;
                case ParamType.Type.Agi: target.Agi *= 1 + share; break;
                case ParamType.Type.ATBGauge: target.Gauge = Math.Min(100, target.Gauge + share * 100); break;
                case ParamType.Type.Regene: target.Regene = share; break;
                case ParamType.Type.Recover: target.Hp = Math.Min(target.MaxHp, target.Hp + share * target.MaxHp); break;
            }
    }
}
