// At the guild's beast: feeding raises the blessing, and a full one is opened by an officer.
#include "app/manager/buff/BuffManager.h"
#include "app/myutil/colored.h"
#include "app/panels/family/guild.h"

using GameConfigManager::getGameFamilyconst;

// Shows the blessing as a value out of a whole, offers two ways of feeding until it is full, and
// then the button that opens it. refresh() draws from the guild info, player values and buffs held
// outside the panel. Requests therefore first store the new value there and then redraw.
class Panel_family_play_qifu_shenshou : public Panel {
public:
    Node init(const Value&) override {
        enum Feeding { Single, Double };
        widget = LayerManager::LoadWidget("UI_banghui_shenshou.csb");
        widget.get<UIRichText>("Text_1_0_0").setString(LangConst("family72"));
        widget.get<UIRichText>("Text_1_0").setString(LangConst("family69"));
        widget.get("btn_wy").onClick([this] { feed(Single); });
        widget.get("btn_wysb").onClick([this] { feed(Double); });
        widget.get("btn_qifu").onClick([this] { askToBless(); });
        on({EVENT_FAMILY_INFO, EVENT_ATTRIBUTE_CHANGE, EVENT_UPDATE_BUFF}, [this] { refresh(); });
        refresh();
        return widget;
    }

    // Others feed the beast and have its blessing, too: by an old value the player could do neither.
    void onUpdate(const Value&) override { net().sendMsgAndGetFamilyInfo(); }

private:
    // Writes to the shared guild info and needs no panel, so the store callbacks capture none.
    static void keepBlessing(int value) { net().reSetFamilyInfoByKey("qifuValue", value); }

    void refresh() const {
        int value = net().getFamilyInfoByKey("qifuValue").i();
        int whole = getGameFamilyconst("maxfeedcount").i();
        int feeds = net().getPlayerValue(Const::attr_family_feedTimes).i();
        // A value above the whole counts as full, too: with a whole of 100, both 100 and 103 hide
        // the feeding buttons and show "btn_qifu".
        bool full = value >= whole;
        bool privileged = BuffManager::checkBuffByTemplateId(net().mId, Const::Buff_szmj);
        Com_progressBar(widget.get("load_add")).setAmount(value, whole);
        widget.get<Text>("txt_val").set(formatText("%d/%d", {value, whole}));
        widget.get<Text>("txt_nums").set(Value(feeds)).setColor(metTint(feeds > 0));
        // The price and the privilege note exclude each other: one of them shows while feeding is
        // possible, neither once the blessing is full.
        widget.get<Text>("txt_nums_0").set(getGameFamilyconst("feedGodConsume").str() + "钻石").setVisible(!full && !privileged);
        widget.get("txt_szmj").setVisible(!full && privileged);
        widget.get("btn_wy").setVisible(!full);
        widget.get("btn_wysb").setVisible(!full);
        widget.get("btn_qifu").setVisible(full);
    }

    void feed(int feeding) {
        // "btn_wy" sends 0 and "btn_wysb" sends 1. The answer holds the new total, not the gain:
        // 57 is stored as 57, whatever stood there before.
        ask(C_891_IntIdMsg, {{"intValue", feeding}},
            {.store = [](const Value& answer) { keepBlessing(answer["intValue"].i()); }, .draw = [this] { refresh(); }});
    }

    void askToBless() {
        // The right is checked before the question is asked, and whileOpen ties the confirmation
        // to this panel. Success stores 0, so the redraw brings the feeding buttons back.
        if (!Guild::mayOpenPlay()) return;
        Com_prompt::alert(scene::root(), "确定要开启神兽祈福吗？",
                          whileOpen([this] { ask(C_888_NULL, {}, {.store = [] { keepBlessing(0); }, .draw = [this] { refresh(); }}); }));
    }
};
PANEL(Panel_family_play_qifu_shenshou);
