/*
 * Checks the dialog texts and the lookups over them without opening a window. The first test walks
 * the whole table for entries that could not be shown; the others compare chosen entries with
 * their exact wording. Errors are looked up by status code, or by a name together with a code, and
 * plain words by key.
 */
using static GlassTide.MsgDlgCore;

namespace GlassTide.Tests;

public class DialogTextTests : HeadlessTest
{
    [Fact]
    public void Every_text_has_a_window_that_can_show_it()
    {
        // A lower bound only: texts may be added, but a table that was read in part, or not at
        // all, fails here instead of passing the loop unseen.
        Assert.InRange(dialogData.DialogDic.Count, 325, int.MaxValue);
        foreach (var (id, text) in dialogData.DialogDic)
        {
            Assert.True(text.m_message.Length > 0, id);
            // Lines of the present box are no windows, and one window waits without a button.
            Assert.True(text.m_button1.Length > 0 || text.m_size == WindowSize.NB || id.StartsWith("presentbox_up"), id);
            // Buttons are filled from the first on, so a second one without a first is an error in
            // the table.
            Assert.True(text.m_button1.Length > 0 || text.m_button2.Length == 0, id);
        }
    }

    [Fact]
    public void Texts_are_as_they_were_written()
    {
        var question = MsgDlg.Find("battle_cont_0")!;
        Assert.Equal((WindowSize.M, "", "いいえ", "はい", "", true),
            (question.m_size, question.m_title, question.m_button1, question.m_button2, question.m_button3, question.m_escKeyEnable));
        Assert.Equal("任務をあきらめると、バトルで取得した\nカード、贈り物、魔素などは失われます。\n\n本当によろしいですか？", question.m_message);
        Assert.Equal((WindowSize.NB, false), (MsgDlg.Find("datacopy_exec")!.m_size, MsgDlg.Find("datacopy_exec")!.m_escKeyEnable));
        // The ideographic space at the beginning belongs to the text and must not be trimmed.
        Assert.StartsWith("\u3000[F4AB00]", MsgDlg.Find("presentbox_upspeedlv")!.m_message);
        // Ids are case-sensitive: the entry is found as Terms_of_service_0 only.
        Assert.Null(MsgDlg.Find("terms_of_service_0"));
        // The expected beginning is 11 characters long, with month and day written without a
        // leading zero.
        Assert.Equal("2016年3月4日付で", Texts.Fill(MsgDlg.Find("Terms_of_service_2")!.m_message, new DateTime(2016, 3, 4))[..11]);
    }

    [Theory]
    [InlineData(4041, "コード：4041", "カードが所持上限数に達しています。")]
    [InlineData(4004, "エラーコード：4004", "通信エラーが発生しました。")]
    [InlineData(4109, "コード：4109", "通信エラーが発生しました。")]
    [InlineData(1234, "エラーコード：1234", "通信エラーが発生しました。\n（error_xxxx）")]
    [InlineData(5678, "エラーコード：5678", "通信エラーが発生しました。\n（error_xxxx）")]
    [InlineData(2101, "メンテナンス中", "{0}")]
    public void A_status_code_is_told_in_words_and_by_number(int code, string title, string message)
    {
        // Codes without words of their own, such as 1234, get the common message but still show
        // their number. For 2101 the placeholder comes back as it stands, because the lookup fills
        // nothing in.
        var text = ErrDlg.FindSAErr(code)!;
        Assert.Equal((title, message, "閉じる", ""), (text.m_title, text.m_message, text.m_button1, text.m_button2));
    }

    [Fact]
    public void No_error_has_no_text_and_named_variants_keep_their_number()
    {
        Assert.Null(ErrDlg.FindSAErr(0));
        // The name picks the words, and the number for the title is passed beside it.
        Assert.Equal("コード：4028", ErrDlg.FindSAErr("sa_error_4028_composite", 4028)!.m_title);
        Assert.Equal("強化に必要な魔素が足りません。", ErrDlg.FindSAErr("sa_error_4028_composite", 4028)!.m_message);
    }

    /// <summary>
    /// An entry with empty words gives the empty text and not its key, while icon_card_sr comes
    /// back unchanged.
    /// </summary>
    [Theory]
    [InlineData("title", "天鏡アカデミア GLASS TIDE")]
    [InlineData("icon_card_common", "icon_card")]
    [InlineData("icon_card_sr", "icon_card_sr")]
    [InlineData("replay_email_subject", "")]
    public void Words_that_nobody_knows_stand_for_themselves(string key, string text) => Assert.Equal(text, LocalizationText.GetString(key));
}
