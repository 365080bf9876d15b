/*
 * Checks how mails are worded, when they expire, and what the mail window sends and shows. The
 * wording and expiry tests call MailText directly. Others use the fixture, which lists mails named
 * by single letters and leaves the request to view the chosen one waiting until opens() answers
 * it; a test can therefore act before a mail has been read. The rest enter as the veteran and
 * mostly prepare the server's mailbox or bag with a script.
 */
#include "app/panels/mail/mail_text.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "with_items.h"

class MailTest : public WithItems {
protected:
    // A mail for each letter; a capital one has attachments.
    void list(std::string_view ids) {
        List mails;
        // Capitals come before 'a' in ASCII, so 'B' gets an attachment and 'b' does not.
        for (char id : ids) mails.push({{"mailId", std::string(1, id)}, {"title", std::string(1, id)}, {"isHaveAttach", id < 'a' ? 1 : 0}});
        push(S_803_MailResp, {{"list", mails}, {"count", ids.size()}});
    }

    // Takes all waiting view requests, but answers only the newest and returns its id. An empty
    // result means that nothing was asked for, which some tests check.
    std::string opens(const char* body = "") {     // the mail that was asked for last
        std::string id;
        while (Value request = takeSent(C_806_IdMsg)) id = request["strValue"].str();
        if (!id.empty())
            push(S_806_ViewMailResp, {{"mailId", id}, {"type", 1}, {"title", id}, {"msg", body}, {"isHaveAttach", id[0] < 'a' ? 1 : 0}});
        return id;
    }

    void openWith(std::string_view ids) {
        enter();
        open("Panel_mail");
        EXPECT_SENT(C_803_Int2IdMsg, {{"intValue", 1}, {"intValue2", -1}});
        list(ids);
    }
};

TEST_F(MailTest, TemplatesAreFilledAndUnknownOnesEscaped) {
    enter();
    // The first part names the template; each further part is a place, a # and a value. So 2#57
    // fills the second place although it comes first. Places such as -1, 10 and 4000000000 are
    // passed over, 2#5#6 gives 5, and 1#x behind "end" is not used. A comma inside a name stays,
    // while the yy_s2. before it goes.
    struct { const char *msg, *body; } cases[]{
        {"mail_auction_sold,2#57,1#<b>", "您上架的已被&lt;b&gt;买下。<br/>共得57钻石，请查收。"},
        {"mail_auction_sold,-1#x,4000000000#x,10#x,2#5#6,end,1#x", "您上架的已被买下。<br/>共得5钻石，请查收。"},
        {"mail_auction_sold,1#yy_s2.a,b,2#5", "您上架的已被a,b买下。<br/>共得5钻石，请查收。"},
        {"sys_name_mail", "新邮件"},
        {"unknown,0#<a href='event:x'>", nullptr},
        {"", ""},
    };
    // A null body stands for a message that must come back as it was, only escaped.
    for (const auto& [msg, body] : cases) EXPECT_EQ(MailText::body({{"type", 0}, {"msg", msg}}), body ? body : escapeMarkup(msg));
}

TEST_F(MailTest, AttachmentsExpireAfterFifteenDays) {
    enter();
    // Times are in milliseconds. A mail 14 * 24 + 2 = 338 hours old has 22 of its 360 hours left.
    auto expiryAfter = [](double hours) { return MailText::expiry({{"time", (net().getServerTimeSecond() - hours * 3600) * 1000}}); };
    EXPECT_EQ(expiryAfter(14 * 24 + 2), "22时00分后过期");
    EXPECT_EQ(expiryAfter(16 * 24), "已过期");
}

TEST_F(MailTest, AnswersGoByTheMailThatWasSent) {
    openWith("aBC");
    EXPECT_EQ(opens(), "a");
    tap("btn_scyj");
    EXPECT_SENT(C_801_DeleteMailReq, {{"list", List{"a"}}, {"currentPage", 1}, {"type", 0}, {"status", -1}});
    // Kept because last moves on with the next request, while the answer has to carry the id and
    // uuid of this one.
    Request deletion = last;
    tap("list_mail", 2);
    opens();
    arrive(deletion.id, {}, 0, deletion.uuid, false);
    // The answer removes a, which was sent for deletion, and not B, which was selected meanwhile.
    // B is then asked for again.
    EXPECT_EQ(opens(), "B");

    tap("btn_scyj");
    EXPECT_EQ(told(), "请先领取邮件中的附件");
    tap("btn_tqfj");
    EXPECT_SENT(C_802_IdMsg, {{"strValue", "B"}});
    Request taking = last;
    // With a gone, row 2 is C. The answer must clear the attachment of B in row 1 and leave that
    // of C alone.
    tap("list_mail", 2);
    opens();
    arrive(taking.id, {}, 0, taking.uuid, false);
    EXPECT_FALSE(shown("list_mail", 1).get("img_fujian").visible());
    EXPECT_TRUE(shown("list_mail", 2).get("img_fujian").visible());
    EXPECT_EQ(net().mEmailPoint, 1);
}

TEST_F(MailTest, ADoubleTapDeletesOneMail) {
    openWith("abc");
    opens();
    // Fixed before the first tap, so the second falls on the same spot after b has taken the place
    // of a.
    const Vec2 button = shown("btn_scyj").worldBox().centre();
    Input::tap(button);
    step(0.1);
    ASSERT_TRUE(takeSent(C_801_DeleteMailReq));
    reply(0);
    EXPECT_EQ(opens(), "b");
    step(0.1);
    Input::tap(button);
    EXPECT_NOT_SENT(C_801_DeleteMailReq) << "nobody has read it";
}

TEST_F(MailTest, TheSelectionStaysWithinTheList) {
    openWith("");
    EXPECT_EQ(opens(), "");
    EXPECT_FALSE(shown("btn_scyj"));
    list("abc");
    EXPECT_EQ(opens(), "a");
    tap("list_mail", 3);
    tap("btn_scyj");
    EXPECT_NOT_SENT(C_801_DeleteMailReq) << "a still shows, but c was chosen";
    // Row 3 was selected and no longer exists, so the selection has to return to a row that does.
    list("a");
    EXPECT_EQ(opens("码：<u>X&amp;1</u>，<u>Y</u>"), "a");
    // The tap copies the first underlined code, with &amp; turned back into &, and not the second.
    tap("link_panel");
    EXPECT_EQ(View::clipboard(), "X&1");

    tap("btn_scyj");
    takeSent(C_801_DeleteMailReq);
    reply(0);
    EXPECT_FALSE(shown("btn_scyj") || shown("mail_title"));
    EXPECT_EQ(textOf("mail_text"), "");
}

TEST_F(MailTest, NothingIsOpenedWhileReadMailsAreDeleted) {
    openWith("ab");
    opens();
    tap("btn_scyd");
    // Deleting all read mails sends status 0, where deleting a single mail sends -1. Until the
    // answer comes, a tap on a mail asks for nothing; a refusal must lift that again, or no mail
    // could be opened.
    EXPECT_EQ(takeSent(C_801_DeleteMailReq)["status"], 0);
    tap("list_mail", 2);
    EXPECT_EQ(opens(), "");
    reply(-1);
    tap("list_mail", 2);
    EXPECT_EQ(opens(), "b");
}

TEST_F(MailTest, DeletedMailsGo) {
    openWith("ab");
    opens();
    tap("btn_scyd");
    answer(C_801_DeleteMailReq);
    // This message has no list at all, and the window must take that as an empty one instead of
    // keeping the old rows.
    push(S_803_MailResp, {{"count", 0}});
    EXPECT_TRUE(listOf("list_mail").getData().empty());
    EXPECT_EQ(textOf("mail_sender"), "");
}

TEST_F(MailTest, AFullBagLeavesWhatItCannotTake) {
    enterAsVeteran();
    server.run(R"-([["for", "n in range(1, room)", [["give", "E3003001"]]]])-");
    const int stones = held("I2600001");
    const double diamonds = net().mGold;
    Player::tapFunctionButton("so_1042");
    play("btn_yjtq");
    // Diamonds need no room in the bag, so all 570 arrive while the stones stay in their mail, and
    // the point stays lit for them.
    EXPECT_EQ(net().mGold, diamonds + 570);
    EXPECT_EQ(held("I2600001"), stones);
    EXPECT_EQ(net().mEmailPoint, 1);
}

TEST_F(MailTest, WhatTheBagHasNoRoomForComesByMail) {
    enterAsVeteran();
    server.run(R"-([["for", "n in range(1, room)", [["give", "E3003001"]]], ["give", "I4604001,3;I2600001,5"]])-");
    // Lists count from 1, so the index box.size() is the last mail, the newest. Both items must be
    // in that one mail.
    const Value box = server.state()["mail"]["box"], newest = box[box.size()];
    EXPECT_EQ(toJson(newest["items"]), R"([{"id":"I4604001","count":3},{"id":"I2600001","count":5}])");
    EXPECT_EQ(newest["title"], "mail_bag_full_title");
}

TEST_F(MailTest, WhoPaysGetsTheCodeOfThePhonesGiftOnce) {
    enterAsVeteran();
    // The box is emptied first, so that a single mail after two payments proves the gift came only
    // once.
    server.run(R"-([["set", "isVeteran", false], ["set", "mail.box", []], ["emit", "recharge", {}], ["emit", "recharge", {}]])-");
    const Value box = server.state()["mail"]["box"];
    ASSERT_EQ(box.size(), 1u);
    EXPECT_EQ(box[1]["title"], "手机礼包码");
}

TEST_F(MailTest, WhatHasExpiredIsGone) {
    enterAsVeteran();
    // A day is 86400000 milliseconds. The first mail is exactly 15 days old and must go when the
    // window opens; the second, at 14 days, must stay.
    server.run(R"([["set", "mail.box[1].time", "${now - 15 * 86400000}"], ["set", "mail.box[2].time", "${now - 14 * 86400000}"]])");
    const size_t mails = server.state()["mail"]["box"].size();
    const Value lost = server.state()["mail"]["box"][1]["mailId"];
    open("Panel_mail");
    const Value box = server.state()["mail"]["box"];
    EXPECT_EQ(box.size(), mails - 1);
    for (const Value& mail : box.items()) EXPECT_NE(mail["mailId"], lost);
}

TEST_F(MailTest, TheVeteranEmptiesTheMailbox) {
    enterAsVeteran();
    EXPECT_EQ(net().mEmailPoint, 1);
    int stones = held("I2600001");
    double diamonds = net().mGold;
    Player::tapFunctionButton("so_1042");
    // The attachment is taken first because a mail that still has one cannot be deleted.
    play("btn_tqfj");
    play("btn_scyj");
    play("btn_yjtq");
    EXPECT_EQ(held("I2600001"), stones + 20);
    EXPECT_EQ(net().mGold, diamonds + 570);
    // The point is out although an unread mail remains, so it does not stand for unread mails.
    EXPECT_EQ(net().mEmailPoint, 0);
    play("btn_scyd");
    EXPECT_EQ(textOf("mail_sender"), "开服七日礼包码") << "the one that was not read";
}
