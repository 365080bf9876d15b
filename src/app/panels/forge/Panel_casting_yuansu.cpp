// Strengthens the twelve places of one element's equipment. Each element has a page of its own.
#include "app/manager/config/strengthen.h"
#include "app/net/once.h"
#include "app/panels/forge/element_level.h"
#include "app/panels/forge/strengthen_page.h"

// kType is the container of the element's equipment, by which tables and messages name the element too.
template <int kType> class Panel_casting_yuansu : public StrengthenPage {
public:
    Panel_casting_yuansu()
        : StrengthenPage({
              .page = {.layout = "UI_zhuzao_yuansu.csb", .picture = "imgbg/zhuzao_ys_qianghua.jpg"},
              .help = "yuansu_qianghua",
              .request = C_3106_EquipIntensifyReq,
              .type = kType,
              .answer = EVENT_YUANSUINTENSIFY_REQ,
          }) {}

    void onOpen(const Value&) override {
        showing_ = ++showings_;
        updateIndex();
    }

private:
    static constexpr int kElement = kType - ItemConst::yuansuFengIndex + 1;

    Value levelAt(int place) const override { return net().yuansuIntensifyList[formatText("%d_%d", {kType, place})]["lv"]; }
    Value rowAt(int level) const override { return GameConfigManager::getYuanSuStrengthensByTypeAndLevel(kType, level); }
    Value attributesOf(int place) const override {
        return GameConfigManager::getYuanSuStrengthenMagicTypeAndLevel(kType, place)["attributeId"];
    }
    Value suits() const override { return GameConfigManager::getYuanSuStrengthenSuitByTypeAndLevel(kType); }
    bool mayStrengthen() const override { return checkElementLevel(kElement); }

    // Each showing starts afresh.
    void updateIndex() { initPanel(); }

    // The answer does not name the element, so only the one who asked can store it; a notice (a code above 0) may come with it.
    void send(const Value& request) override {
        sendOnce(C_3106_EquipIntensifyReq, request, [type = request["type"], showing = showing_](const ServerAnswer& answer) {
            const Value level = answer.result < 0 ? Value() : answer.body;
            if (!level) return;
            net().updataYuanSuIntensifyList({{"intValue", type}, {"intValue2", level["intValue2"]}, {"intValue3", level["intValue"]}});
            answered_ = showing;
            net().dispatchEvent(EVENT_YUANSUINTENSIFY_REQ, {{"msg", level}, {"type", type}});
        });
    }

    void refreshPanel(const Value& event) override {
        if (!widget.visible() || event["type"] != kType) return;
        if (answered_ == showing_) StrengthenPage::refreshPanel(event);
        else updateIndex();                        // it was asked before the page was left
    }

    static inline int showings_ = 0, answered_ = 0;        // answered_: the showing whose request was answered last
    int showing_ = 0;
};

using Panel_casting_yuansu_feng = Panel_casting_yuansu<ItemConst::yuansuFengIndex>;
using Panel_casting_yuansu_huo = Panel_casting_yuansu<ItemConst::yuansuHuoIndex>;
using Panel_casting_yuansu_bing = Panel_casting_yuansu<ItemConst::yuansuBingIndex>;
using Panel_casting_yuansu_lei = Panel_casting_yuansu<ItemConst::yuansuLeiIndex>;
PAGE(Panel_casting_yuansu_feng);
PAGE(Panel_casting_yuansu_huo);
PAGE(Panel_casting_yuansu_bing);
PAGE(Panel_casting_yuansu_lei);
