// Codes: exchanging a gift code, and the player's own invitation codes.
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/colored.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

// Sends the gift code that the player typed and, once the server has taken it, passes the same
// code to the platform's SDK and empties the field. The second page is separate: it lists the
// player's invitation codes in fixed slots, where a click on an unused code puts it into a text
// and the copy button takes it from there.
class Panel_fuli_yaoqing : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_free_number.csb");
        MyUtil::downAndLoadTexture(widget.get("bg2"), "imgbg/free_bg2.jpg", true);
        widget.get("btn_tcdw").onClick([this] { exchange(); });
        return widget;
    }

private:
    void exchange() {
        constexpr int kFromTheHall = 2;
        const EditBox field = widget.get<EditBox>("txt_input");
        ask(C_1058_IntStrMsg, {{"intValue", kFromTheHall}, {"strValue", field.text()}}, {.store = [field](const Value&, const Value& sent) {
            // The code is read from the request that was sent, not from the field, which the
            // player may have changed while waiting.
            PlatformManager::doSdkSubmitGiftCode(sent["strValue"].str());
            field.set("");
        }});
    }
};
PAGE(Panel_fuli_yaoqing);

// Slot n opens at that super-VIP level.
class Panel_fuli_invitation : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_inivation_code.csb");
        code_ = widget.get<Text>("txt_code");
        widget.get("btn_copy").onClick([this] { copy(); });
        on(S_2018_OpenBossPanelResp, ifGranted([this](const Value& body) { handleReceiveInfo(body["list"]); }));
        net().sendPbMsg(C_2018_NULL);
        return widget;
    }

private:
    void handleReceiveInfo(const Value& codes) const {
        constexpr int kSlots = 12;
        // The number of rows is fixed and does not follow the length of the answer, so slots that
        // are still closed are listed too.
        Com_listView(widget.get("list"), kSlots, [this, codes](Node cell, const Value&, int slot) {
            showSlot(cell, slot, codes[slot]["strValue"].str(), codes[slot]["strValue2"].str());
        });
    }

    // Two strings give three states. No code means closed: slot 3 is grey and reads "SVIP3开启". A
    // code without a user can be picked, and a code with one shows that player's name and is
    // refused on a click.
    void showSlot(Node cell, int slot, const std::string& code, const std::string& usedBy) const {
        const std::string opensAt = formatText("SVIP%d开启", {slot});
        std::string title = opensAt;
        if (!code.empty()) title = usedBy.empty() ? "查看邀请码" : net().getRealName(usedBy);
        MyUtil::setGray(cell.get("btn_inivation"), code.empty());
        cell.get<Text>("txt_title").set(title).setColor(metTint(!code.empty()));
        // Everything is captured by value, since the strings are references that end with this
        // call while the click comes later.
        cell.onClick([shown = code_, code, usedBy, opensAt] {
            if (code.empty()) net().showErrTxt(opensAt);
            else if (!usedBy.empty()) net().showErrTxt("此邀请码已被使用");
            else shown.set(code);
        });
    }

    void copy() const {
        // The shown text is itself the record of the choice, so an empty text means that nothing
        // has been picked.
        if (code_.text().empty()) return net().showErrTxt("未选择邀请码");
        MyUtil::copyText(code_.text());
    }

    Text code_;
};
PAGE(Panel_fuli_invitation);
