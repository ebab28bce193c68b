namespace GlassTide;

public partial class EndPoints
{
    /// <summary>What a screen sends to save the decks.</summary>
    public class decksave_arg
    {
        /// <summary>Character id to card and boosters.</summary>
        public Dictionary<string, Chara> charas = [];

        /// <summary>The characters and their cards, by deck index * 100 + position.</summary>
        public Dictionary<int, string> deck = [], deckc = [];

        /// <summary>Deck index to deck number; tour decks count from 1001.</summary>
        public Dictionary<int, int> decks = [];

        public class Chara
        {
            public string persona_id = "";

            /// <summary>Null when the character wears none.</summary>
            public BoostCard[]? boosters;
        }

        public class BoostCard
        {
            public string persona_id = "", position = "";
        }
    }
}
