// The player's mails: their list, and the one that is read with its attachments.
#include <algorithm>
#include <cmath>

#include "app/AppUtil.h"
#include "app/manager/config/items.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/mail/mail_text.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

// Keeps one page of mails in page_ and the mail being read in opened_. Choosing a row asks for the
// whole mail, and the answer fills the reader. Taking or deleting one mail is written into page_
// when its answer comes and drawn by showPage; deleting all read mails or emptying every mail at
// once asks for the page again.
class Panel_mail : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_mail.csb");
        MyUtil::downAndLoadTexture(widget.get("bg2"), "imgbg/mail_bg.jpg", true);
        rows_ = Com_listView(widget.get("list_mail"), List{}, showRow);
        rows_.addSelectListener([this](Node row, const Value& mail) { read(row, mail); });
        // Hides the title, the buttons and the attachments until a mail has been opened.
        showMail({});

        widget.get("btn_tqfj").onClick([this] { takeAttachments(); });
        widget.get("btn_scyj").onClick([this] { deleteMail(); });
        widget.get("btn_scyd").onClick([this] { deleteRead(); });
        // The answer is not used to change page_; a new page shows what is left.
        widget.get("btn_yjtq").onClick([this] { ask(C_800_NULL, {}, [] { askForPage(); }); });
        on(S_803_MailResp, ifTold([this](const Value& page) {
            page_ = page;
            showPage();
        }));
        on(S_806_ViewMailResp, ifTold([this](const Value& body) { showMail(body); }));
        return widget;
    }

    void onOpen(const Value&) override {
        askForPage();
        LayerManager::removeBtnTipsByName(LangConst("sys_name_mail"));
    }

private:
    static constexpr int kPage = 1;
    enum Deletion { Listed = -1, AllRead = 0 };

    static void askForPage() { net().sendPbMsg(C_803_Int2IdMsg, {{"intValue", kPage}, {"intValue2", -1}}); }
    static bool hasAttachments(const Value& mail) { return mail["isHaveAttach"] == 1; }

    // Positions count from 1, so the result can be tested as a condition. Look it up again after
    // each answer: a new page or a removed entry shifts the positions.
    int positionOf(const Value& mailId) const {    // 0: it is not listed
        for (int position = 1; position <= static_cast<int>(page_["list"].size()); ++position)
            if (page_["list"][position]["mailId"] == mailId) return position;
        return 0;
    }

    // The list -----------------------------------------------------------------------------------------------------

    void showPage() {
        Value mails = page_["list"];
        showDot(mails);
        // A mail that is gone from the page leaves the reader too, and its buttons with it.
        if (opened_ && positionOf(opened_["mailId"]) == 0) showMail({});

        // Of 3 mails a former choice of 5 becomes 3, and no choice (0) becomes 1. The lower bound
        // is applied first, so an empty page gives 0, no row at all.
        int selected = std::min(std::max(1, rows_.getSelected()), static_cast<int>(mails.size()));
        // Read before setData and put back after it, so that the list stays where the player had
        // scrolled it.
        float scrolled = rows_.getScrollHeight();
        rows_.markSelected(0).setData(mails).setSelected(selected).moveListBy(scrolled, 0, 0);
    }

    void showDot(const Value& mails) const {
        int waiting = 0;
        for (const Value& mail : mails.items())
            if (hasAttachments(mail)) waiting = 1;
        // Comes before the early return below, so the button is right even when the stored state
        // has not changed, as on the first drawing.
        MyUtil::setGray(widget.get("btn_yjtq"), !waiting);
        if (net().mEmailPoint == waiting) return;
        // The state is stored before the two checks of the red dots run.
        net().setMailWaits(waiting);
        RedNodeManager::checkQH();
        RedNodeManager::checkEmailRedPoint();
    }

    static void showRow(Node row, const Value& mail) {
        row.get<Text>("text_title").set(MailText::title(mail["title"]));
        // The time is in milliseconds: 1700000000999 becomes the second 1700000000.
        row.get<Text>("text_time").set(AppUtil::formatSeconds2Date(std::floor(mail["time"].num() / 1000), AppUtil::kNumericDate));
        row.get("img_fujian").setVisible(hasAttachments(mail)).get<Text>("text").set(MailText::expiry(mail));
        showEnvelope(row, mail, mail["status"].i() != 0);
    }

    // Takes isRead apart from the mail's own status, so that read() can draw the opened envelope
    // before the answer has set that status.
    static void showEnvelope(Node row, const Value& mail, bool isRead) {
        Node envelope = MyUtil::loadTextureToVirutalSize(row.get("xinfeng"), isRead ? "xinfeng1.png" : "xinfeng.png", true);
        envelope.get("text").setVisible(isRead && !hasAttachments(mail));
    }

    void read(Node row, const Value& mail) {
        showEnvelope(row, mail, true);
        // The flag alone marks a deletion of read mails and isAsking() a request under way; with
        // only the latter, other requests such as taking attachments would also keep a mail from
        // being opened.
        if (!(isDeletingRead_ && isAsking())) net().sendPbMsg(C_806_IdMsg, {{"strValue", mail["mailId"]}});
    }

    // The mail that is read ----------------------------------------------------------------------------------------

    void showMail(const Value& mail) {
        opened_ = mail;
        // The list entry is marked as read here, when the mail has come, so that later drawings of
        // its row agree. An empty mail or one that is not on the page has position 0 and changes
        // nothing.
        if (int position = positionOf(mail["mailId"])) page_["list"][position].set("status", 1);
        for (const char* name : {"mail_title", "btn_tqfj", "btn_scyj"}) widget.get(name).setVisible(bool(mail));
        widget.get<Text>("mail_sender").set(MailText::titleOfOpened(mail));
        showBody(MailText::body(mail));

        // Two sources become one list of id and count pairs: items from "addList", and currencies
        // from "list", which are shown through the item that stands for them. A currency without
        // such an item is left out.
        List attachments;
        for (const Value& item : mail["addList"].items()) attachments.push(List{item["id"], item["count"]});
        for (const Value& money : mail["list"].items())
            if (Value id = GameConfigManager::getFakeItemId(money["intValue"])) attachments.push(List{id, money["intValue2"]});
        MyUtil::showItems(widget.get("list_item"), attachments);
        widget.get("lay_fujian").setVisible(!attachments.empty());
        MyUtil::setGray(widget.get("btn_tqfj"), attachments.empty());
    }

    void showBody(const std::string& body) {
        UIRichText text = widget.get<UIRichText>("mail_text").setString(body);
        ScrollView paper = widget.get<ScrollView>("scroll_text");
        // The new text may be longer or shorter than the last, so the paper is arranged first and
        // then moved back to its top.
        Layout::arrange(paper);
        paper.jumpToPercent(0);

        std::string code = MailText::underlined(body);
        // The link panel covers exactly the text, so a tap anywhere on it copies the code. It is
        // set anew for each mail, and takes no touches when the mail has no underlined words.
        Node link = widget.get("link_panel").setAnchor(text.anchor()).setPosition(text.position()).setSize(text.size());
        link.onClick([code] { MyUtil::copyText(code); });
        link.setTouchable(!code.empty());
    }

    // Taking and deleting. The answers go by the mail that was sent: another may be read by then. -------------------

    void takeAttachments() {
        if (!opened_) return;
        ask(C_802_IdMsg, {{"strValue", opened_["mailId"]}}, [this](const Value&, const Value& sent) {
            if (int position = positionOf(sent["strValue"])) page_["list"][position].set("isHaveAttach", 0);
            // The list entry has been changed in any case; the reader is emptied and redrawn only
            // if it still shows the mail that was sent.
            if (opened_["mailId"] == sent["strValue"]) {
                opened_.set("isHaveAttach", 0);
                opened_.set("addList", List{});
                opened_.set("list", List{});
                showMail(opened_);
            }
            // Redraws the paperclip of the row, and the dot and the button that depend on the
            // whole list.
            showPage();
        });
    }

    // Both deletions send the same fields, and the status tells them apart. The list holds the
    // opened mail or nothing; deleteMail has made sure that one is open, so its answer can take
    // the first entry.
    Value deletion(Deletion which) const {
        return {{"list", opened_ ? List{opened_["mailId"]} : List{}}, {"currentPage", kPage}, {"type", 0}, {"status", which}};
    }

    void deleteMail() {
        const Value chosen = rows_.getData()[rows_.getSelected()]["mailId"];
        if (!opened_ || opened_["mailId"] != chosen) return;       // the text of the one that was just chosen is still on its way
        if (hasAttachments(opened_)) return net().showError("e_07004");
        ask(C_801_DeleteMailReq, deletion(Listed), [this](const Value&, const Value& sent) {
            // Looked up when the answer comes, since the page may have been replaced meanwhile. If
            // the mail is no longer listed, there is nothing to remove.
            int position = positionOf(sent["list"][1]);
            if (position == 0) return;
            page_["list"].remove(position);
            page_.set("count", page_["count"].num() - 1);
            // Keeps the same mail chosen when one above it goes: with 5 chosen and 3 removed, it
            // moves to 4. If the chosen one itself goes, the number stays and the next mail slides
            // into it; showPage corrects it at the end of the list.
            if (position < rows_.getSelected()) rows_.markSelected(rows_.getSelected() - 1);
            showPage();
            LayerManager::cameUnderTheFinger();    // the next mail, which nobody has read
            if (page_["list"].empty() && page_["count"].num() > 0) askForPage();       // more wait behind this page
        });
    }

    void deleteRead() {
        if (isAsking()) return;
        isDeletingRead_ = true;
        // The flag has to be cleared on refusal as well as on success, or any later request would
        // keep mails from being opened while it runs.
        auto refused = [this] { isDeletingRead_ = false; };
        auto done = [this] {
            isDeletingRead_ = false;
            askForPage();
        };
        ask(C_801_DeleteMailReq, deletion(AllRead), {.draw = done, .refused = refused});
    }

    Value page_, opened_;
    Com_listView rows_;
    bool isDeletingRead_ = false;                  // a mail that is opened meanwhile would go too
};
PANEL(Panel_mail);
