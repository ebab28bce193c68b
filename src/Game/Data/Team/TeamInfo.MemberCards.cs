namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>One card of the player's: main card, point card or sub card.</summary>
    public partial class MemberCards
    {
        /// <summary>The values of <see cref="PowerUpIndex"/>. A consumed or moved card stays in the list of owned cards, unseen.</summary>
        public const int Chosen = 1, Free = -1, InUse = -2, Consumed = -3, Moved = -4;

        /// <summary>Which of the player's cards it is. Sub cards have "_sub_" before their number.</summary>
        public string ID = "";

        /// <summary>Its place in <see cref="m_MemberCardList"/>.</summary>
        public int No;

        public bool isSUB;

        /// <summary>The kind of card, and the character whom it belongs to.</summary>
        public string name = "", charaname = "";

        public int Exp, SpedExp, SkilExp, Level, MaxLevel, Power, Speed, Skil;

        /// <summary>The level of its character; 0 when the reply has none.</summary>
        public int charaLv;

        /// <summary>In the player's own time.</summary>
        public DateTime create_date;

        /// <summary>How the card screens have marked it.</summary>
        public int PowerUpIndex = Free;

        /// <summary>The last composition changed it.</summary>
        public bool isRenew;

        /// <summary>The lock as the player set it, and as the server knows it.</summary>
        public bool isLock, isLockOrg;

        public PersonalityInfo? pinfo;

        /// <summary>What a point card holds; -1 for other cards.</summary>
        public int Point = -1;

        public property_window.propertyInfo ti;

        /// <summary>The sub cards that it carries; a sub card's list holds the card itself.</summary>
        public List<SubDeck.SubPersona>? scs;

        /// <summary>They have changed, and the save does not know it yet.</summary>
        public bool HasUnsavedSubCards;

        public bool isCostumed;

        /// <summary>Its only use is the home deck.</summary>
        public bool isHomeOnly;

        public bool IsTicked => PowerUpIndex >= Chosen;
        public bool IsGone => PowerUpIndex <= Consumed;

        /// <summary>Its table row, read once. Null, and asked for again, for a card that no table has.</summary>
        public PersonalityInfo? m_pi
        {
            get => pinfo ??= PersonalityInfo.ReadJson(ParamWatcher.GetPersonality(name));
            set => pinfo = value;
        }

        /// <summary>A card of a reply or of the save.</summary>
        public static MemberCards ReadJson(Json entry)
        {
            var card = new MemberCards { ID = CardId(entry), name = MasterId(entry), isSUB = IsSubCard(entry), create_date = CreateDate(entry) };
            card.ReadValues(entry);
            return card;
        }

        /// <summary>Takes all that a composition may change.</summary>
        public void ReadValues(Json entry)
        {
            Exp = Int("persona_exp");
            SpedExp = Int("persona_spd_exp");
            SkilExp = Int("persona_skill_exp");
            Level = IsSubCard(entry) ? Int("level") : ParamWatcher.GetPersonaLvInExp(Exp, 1);
            MaxLevel = Int(IsSubCard(entry) ? "max_level" : "persona_max_level");
            Power = (int)GetCardPower(name, Level);
            Speed = ParamWatcher.GetPersonaSpeedLvInExp(SpedExp, 1);
            Skil = ParamWatcher.GetPersonaSkillLvInExp(SkilExp, 1);
            ti = new(Int("tokusei_lv"), Limit(1), Limit(2));

            int Int(string key) => JsonUtil.GetInt(entry, key);
            property_window.propertyLimitInfo Limit(int n) => new(Int($"tokusei{n}_available"), Int($"tokusei{n}_count"));
        }

        /// <summary>The lock as the server tells it.</summary>
        public void ReadLock(Json entry)
        {
            isLock = JsonUtil.GetBoolean(entry, "locked");
            isLockOrg = isLock;
        }

        /// <summary>Nothing is left to be gained: limit breaks, level, speed and skill are all at their highest.</summary>
        public bool IsPowUpMaxAll(PersonalityInfo? pi = null)
        {
            pi ??= m_pi;
            return pi != null && LimitBreaks(pi) >= pi.m_limitbreak && Level == MaxLevel
                && ParamWatcher.GetPersonaSpeedLvInExp(SpedExp, -1) >= pi.m_spdMax
                && ParamWatcher.GetPersonaSkillLvInExp(SkilExp, -1) >= PersonalityInfo.SkillLvMax;
        }

        /// <summary>Each one has raised its highest level by ten.</summary>
        int LimitBreaks(PersonalityInfo pi) => (MaxLevel - pi.m_lvMax) / 10;
    }
}
