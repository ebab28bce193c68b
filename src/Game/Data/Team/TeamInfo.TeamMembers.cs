namespace GlassTide;

public partial class TeamInfo
{
    /// <summary>One character in one deck, placed there or not.</summary>
    public class TeamMembers
    {
        public string ID = "";

        /// <summary>The character's place in the reply.</summary>
        public int No;

        /// <summary>The deck that this is about.</summary>
        public int DeckIndex;

        /// <summary>The last deck up to this one that names the character; -2 for none. Servers count from 1.</summary>
        public int DeckNo, DeckNoServer;

        /// <summary>The slot in this deck from 0; -1 for a character outside.</summary>
        public int SelectNo;

        /// <summary>The character's number in lists.</summary>
        public int NoOfList;

        /// <summary>0: normal deck; 1: tour deck; -1: home deck.</summary>
        public int Type;

        public int Dere, DereMax, Level, Exp;

        /// <summary>The card that the character carries here, always one.</summary>
        public List<MemberCardsIndex> MemberCards = [];

        /// <summary>The character's own card: place in <see cref="m_MemberCardList"/>, -1 for none, and id.</summary>
        public int defIndex = -1;

        public string? defID;

        /// <summary>A running tour keeps the character where it is.</summary>
        public bool isTourLock;

        /// <summary>The list cell that shows it.</summary>
        public SceneObject? CharaBase;

        string _searchStr = "";

        public string searchStr => _searchStr;

        /// <summary>The card it fights with: the one placed here, or its own.</summary>
        internal string CardOrDefault => Card is { Length: > 0 } card ? card : defID ?? "";

        internal string? Card => MemberCards[0].ID;

        public void InitSearchStr() => _searchStr = $"{No}_{DeckIndex}";
    }

    /// <summary>A placed card: its place in <see cref="m_MemberCardList"/>, -1 when the player has no such card, and its id.</summary>
    public class MemberCardsIndex
    {
        public int index = -1;
        public string? ID;
    }

    /// <summary>What a list cell shows of a character: the player's own, or one that a friend lends.</summary>
    public class chararootInfo
    {
        /// <summary>The character and the kind of card it carries.</summary>
        public string pname = "", cname = "";

        /// <summary>Levels of the character and of its card.</summary>
        public int plv, clv;

        public int dpoint, leader, pexp, cexp;

        /// <summary>The player whose character it is; -1 for none.</summary>
        public int pID = -1;

        public string cID = "";
        public float power;
        public int speed, skill;
        public string nickname = "";
        public bool friend;

        /// <summary>That player's rank points; -1 for none.</summary>
        public int rankpoint = -1;

        /// <summary>The kind of card in its costume slot; empty for none.</summary>
        public string coscname = "";

        public property_window.propertyInfo ti;
        public List<SubDeck.SubPersona>? scs;

        /// <summary>Names its face: the character's own, or that in a further outfit, "nagi02". A card of somebody else dresses nobody.</summary>
        public string Face
        {
            get
            {
                string worn = ParamWatcher.GetMstCostumeByPersona(coscname)?.mst_chara_id == pname ? coscname : cname;
                return pname + ParamWatcher.GetFurtherCostume(worn)?.cos_type;
            }
        }
    }
}
