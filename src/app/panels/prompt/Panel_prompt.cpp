// The question that PromptManager asks; what each option means stands in PromptManager.h.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/LangConst.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/effects.h"
#include "app/myutil/gray.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "app/ui/widgets/UIRichText.h"
#include "engine/scroll.h"

class Panel_prompt : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_prompt_big.csb");
        btn_ok_ = widget.get<Button>("btn_ok");
        btn_cancel_ = widget.get<Button>("btn_cancel");
        // The place in the layout is remembered because showButtons() moves the button and may run
        // again. With 300 and 500 the middle is 400; reckoned from the moved button, a second run
        // would give 450.
        okX_ = btn_ok_.x();
        scroll_ = widget.get<ScrollView>("scroll_txt");
        // The full size, kept because showMessage() shrinks the scroll view when something stands
        // below it.
        view_ = scroll_.size();
        for (const char* hidden : {"btn_close", "lay_check", "txt_time", "txt_desc", "panel_title"}) widget.get(hidden).setVisible(false);
        return widget;
    }

    void onUpdate(const Value& request) override {
        if (!request) return;
        request_ = request;
        var.set("request", request);
        params_ = request["params"];
        // The message comes last, since the room it gets depends on which extras are visible.
        showButtons();
        showExtras();
        showMessage();
    }

    void onClose(bool byDispose) override {
        // A disposal must not bring up the next prompt or touch the top layer.
        if (byDispose) return;
        net().dispatchEvent(EVENT_CALL_PANEL_FUNC, {{"func", [] { PromptManager::checkNextPrompt(); }}});
        if (!LayerManager::isPanelOpened("Panel_vip_luckloot")) LayerManager::setTopLayerVisible(true);  // some hide it before they ask
    }

private:
    void showButtons() {
        if (params_["okTitle"]) btn_ok_.setTitle(params_["okTitle"].str());
        if (params_["cancelTitle"]) btn_cancel_.setTitle(params_["cancelTitle"].str());
        if (Value icon = params_["cancelIcon"]) btn_cancel_.load(icon[1].str(), icon[2].str());
        // Counting starts at 1, so a buttonNum of 0 matches no case and leaves both buttons in
        // place.
        enum { kOkAlone = 1, kBoth, kBothAndCross, kOkAndCross };
        int buttons = params_["buttonNum"].i();
        if (buttons == kOkAlone || buttons == kOkAndCross) {
            btn_cancel_.setVisible(false);
            btn_ok_.setX((okX_ + btn_cancel_.x()) / 2);
        }
        if (buttons == kBothAndCross || buttons == kOkAndCross || params_["showClose"]) widget.get("btn_close").setVisible(true);
        btn_ok_.onClick([this] { confirm(); });
        btn_cancel_.onClick([this] { cancel(); });
        if (params_["countDown"] && params_["countDownText"]) countOnOk();
    }

    void confirm() {
        // The choice not to be asked again is recorded only on confirming with the box ticked;
        // cancelling ignores the box.
        if (params_["check"] && widget.get<CheckBox>("check_auto").selected()) PromptManager::addNoPrompt(params_["check"]);
        if (params_["cmd"] == "open") LayerManager::open(params_["pName"].str());
        request_["okFun"]();
        close();
    }

    void cancel() {
        // Read before cancelFun is called, so nothing that the callback does to the request can
        // alter the decision.
        bool stays = bool(params_["cancelNoclose"]);
        if (params_["cancelTimer"]) countOnCancel();
        request_["cancelFun"]();
        if (!stays) close();
    }

    void countOnOk() {
        auto write = [text = params_["countDownText"].str()](double left) { return formatText(text, {left}); };
        // When the time is up the prompt closes either way, but okFun is called only if callOk is
        // set. Otherwise it ends without an answer.
        MyUtil::showCountDown(btn_ok_, params_["countDown"], write, [this] {
            if (params_["callOk"]) request_["okFun"]();
            close();
        });
    }

    void countOnCancel() {
        // The plain title is saved once. During the countdown the button reads "title(5)", and a
        // further press would otherwise take that for the title and write "title(5)(5)".
        if (cancelTitle_.empty()) cancelTitle_ = btn_cancel_.title();
        auto write = [title = cancelTitle_](double left) { return formatText("%s(%d)", {title, left}); };
        MyUtil::setGray(btn_cancel_, true);
        MyUtil::showCountDown(btn_cancel_, params_["cancelTimer"], write, [this] {
            MyUtil::setGray(btn_cancel_, false);
            btn_cancel_.setTitle(cancelTitle_);
        });
    }

    void showExtras() {
        if (params_["panelTitle"]) widget.get<Text>("txt_title").set(params_["panelTitle"]);
        Node check = widget.get("lay_check"), time = widget.get("txt_time");
        if (params_["check"]) check.setVisible(true);
        if (params_["desc2"]) widget.get<UIRichText>("txt_desc").setString(params_["desc2"].str()).setVisible(true);
        if (params_["time_down"]) countDown(time.setVisible(true));
        for (Node alone : {check, time})
            if (check.visible() != time.visible()) alone.setX(alone.parent().width() / 2);
        // The position is given in the coordinates of the panel and has to be converted to those
        // of the label's parent. It comes after the centring and so overrides it.
        if (Value place = params_["down_pos"])
            time.setPosition(
                time.parent().toLocal(widget.toWorld({static_cast<float>(place["x"].num()), static_cast<float>(place["y"].num())})));
        if (Value title = params_["title_id"])
            MyUtil::showBinEffect(GameConfigManager::getGameTitleById(title)["icoUrl"], widget.get("panel_title").setVisible(true));
    }

    void countDown(Node time) {
        // A request may bring its own function for the wording; without one the standard text and
        // timer format are used. At zero the prompt closes, calling neither okFun nor cancelFun.
        auto write = [format = params_["format_fun"]](double left) {
            return format ? format(left).str() : LangConst("recyledesc0") + AppUtil::formatTimer(left, AppUtil::kMinutesIfAny);
        };
        MyUtil::showCountDown(time, params_["time_down"], write, [this] { close(); });
    }

    // In the middle; from the top when it is long or something stands below it.
    void showMessage() {
        constexpr float kExtras = 70, kMargin = 8, kLowestTop = 30;
        bool extras = widget.get("lay_check").visible() || widget.get("txt_desc").visible();
        Size view{view_.w, view_.h - (extras ? kExtras : 0)};
        // Made once and reused when another request arrives, so a new text replaces the old one
        // instead of lying over it.
        if (!message_) message_ = UIRichText::create({.width = view.w - 10, .fontSize = 20, .fontColor = "#FAE9C4", .spaceX = 5}, scroll_);
        message_.setHorizontalAlignment(params_["align"] ? params_["align"].i() : 1).setString(request_["msg"]);
        float text = message_.getRealHeight();
        // The inner area is at least as high as the view, so a short text has space to be centred
        // in. A text of 300 in a view of 200 gives 316, a margin of 8 at either end.
        float inner = std::max(view.h, text + 2 * kMargin);
        scroll_.setSize(view);
        scroll_.setInnerSize({view.w, inner}).jumpToPercent(0);
        const float above = (inner - text) / 2;
        // The anchor is the top edge, so the height is reckoned down from the top of the inner
        // area. With a view of 200 and a text of 100 the gap is 50. With extras the view is 130,
        // and a text of 40 would get a gap of 45, which is held to 30.
        message_.setAnchor({0.5f, 1}).setPosition(view.w / 2, inner - (extras ? std::min(above, kLowestTop) : above));
    }

    Value request_, params_;
    Button btn_ok_, btn_cancel_;
    ScrollView scroll_;
    UIRichText message_;
    Size view_;
    float okX_ = 0;
    std::string cancelTitle_;
};

static Value sample() { return {{"msg", "是否花费<font color='#FF6000'>100钻石</font>立即完成护送？"}, {"params", Record{{"check", 1}}}}; }
PANEL(Panel_prompt, .layerLv = 4, .zorder = 10, .shade = 0, .closeNoDelay = true, .sample = sample);
