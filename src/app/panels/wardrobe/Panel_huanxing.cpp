// Star transformation, a page of the skill window: seven pieces make a set, whose lowest level gives a skill and a look.
#include <algorithm>

#include "app/const/ItemConst.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/awakening.h"
#include "app/manager/config/items.h"
#include "app/manager/config/skills.h"
#include "app/net/state/costs.h"
#include "app/panels/wardrobe/fashions.h"
#include "app/ui/number_font.h"
#include "app/ui/window.h"

using namespace GameConfigManager;
using Wardrobe::Attribute;

namespace {

constexpr int kContainer = ItemConst::huanxingEquipIndex, kPlaces = 7;

Value wornAt(int place) { return net().getItemInfo(kContainer, place); }

// The set's row; nothing while a place is empty.
Value getEquipMinLvTb() {
    int lowest = levelWornAt(kContainer, 0);
    for (int place = 1; place < kPlaces; ++place) lowest = std::min(lowest, levelWornAt(kContainer, place));
    return getGameHuanXingByLv(lowest);
}

Value getMaxEquip(int place) {
    return bestInBag([place](const Value&, const Value& row) {
        for (const Value& container : row["otherIndex"].items())
            if (container == kContainer) return row["place"] == place;
        return false;
    });
}

// Base attributes before additional ones. One that is both stands where it was read last.
std::vector<Attribute> summedAttributes() {
    struct Columns { const char* prefix; int count; bool base; };
    std::vector<Attribute> sums;
    Record isBase;
    for (int place = 0; place < kPlaces; ++place) {
        Value row = getItemInfo(wornAt(place)["id"]);
        for (const auto& [prefix, count, base] : {Columns{"basicMP", 3, true}, Columns{"addMP", 6, false}})
            for (int number = 1; number <= count; ++number) {
                const std::string column = prefix + std::to_string(number);
                Value key = row[column + "Id"];
                if (!key) continue;
                Wardrobe::addUp(sums, {key, row[column + "Par"]});
                isBase.set(key, base);
            }
    }
    std::ranges::stable_partition(sums, [&](const Attribute& sum) { return bool(isBase[sum.key]); });
    return sums;
}

}  // namespace

class Panel_huanxing : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_huanxing.csb");
        MyUtil::downAndLoadTexture(widget.get("left_bg"), "imgbg/huanxingBg.jpg", true);
        MyUtil::bindHelp(widget.get("btn_help"), "huanxing_main");
        widget.get("img_weijihuo").onClick([] { net().showErrTxt("请先装备一整套幻形装备"); });
        look_ = widget.get<CheckBox>("btn_huanhua");
        look_.onChange([this](bool ticked) { switchLook(ticked); });
        for (int place = 0; place < kPlaces; ++place) {
            slotAt(place).onClick([] { net().showErrTxt("请先穿戴幻形装备"); });
            slotAt(place).get("img_add").onClick([place] { WearCallBack(place); });
            slotAt(place).get("img_icon").onClick([place] { handleEquipClicked(place); });
        }
        on(EVENT_ITEM_CHANGE, [this](const Value&) { updateSetAll(); });
        on(S_1291_FashionResp, [this](const Value&) { updateCBX(); });
        return widget;
    }

    void onOpen(const Value&) override { updateSetAll(); }

private:
    Node slotAt(int place) const { return widget.get("img_item_" + std::to_string(place)); }

    void updateSetAll() const {
        updateCBX();
        for (int place = 0; place < kPlaces; ++place) updateEquip(place);
        updateSkill();
        updateAttr();
    }

    void updateCBX() const {
        Value set = getEquipMinLvTb();
        look_.setSelected(set && net().getPlayerValue(Const::net_fashion_cloth) == set["fashionId"]);
    }

    void updateEquip(int place) const {
        Node slot = slotAt(place);
        Value id = wornAt(place)["id"];
        slot.setTouchable(!id);
        slot.get("img_add").setVisible(!id && getMaxEquip(place));
        Image icon = slot.get<Image>("img_icon");
        icon.setVisible(bool(id));
        if (id) icon.load(ItemConst::getItemIconPath(id));
        slot.get<Text>("text").set(id ? Com_item::getItemName(id) : LangConst["equipHuanXingTitle"][place].str());
    }

    void updateSkill() const {
        constexpr int kLevelDigits = 1000;
        Value set = getEquipMinLvTb();
        Value skill = getSkillById(set["skillId"]);
        widget.get("img_weijihuo").setVisible(!set);
        widget.get("node_skill").setVisible(bool(skill));
        Node tier = widget.get("Lv");
        tier.removeChildren();
        if (!set) return;
        Node glyphs = NumberFont::create("uifont/huanxing.fnt", "H" + set["showLv"].str() + "A");
        tier.add(glyphs).setPosition(tier.width() / 2, tier.height() / 2);
        if (!skill) return;
        Node place = widget.get("node_icon");
        place.removeChildren();
        Com_skill icon = Com_skill::create({.skillId = set["skillId"].i() / kLevelDigits, .level = skill["lv"]}).regisTouchTips();
        place.add(icon.setAnchor({0.5f, 0.5f})).setPosition(place.width() / 2, place.height() / 2);
        const std::string caption = skill["name"].str() + " LV." + skill["lv"].str();
        widget.get<UIRichText>("txt_skill").setString(formatText("<font color = '#BE8F55'>%s</font>", {caption}));
    }

    void updateAttr() const {
        List lines;
        for (const auto& [key, values] : summedAttributes()) lines.push(MyUtil::getMagicAttrTxt(key, values));
        widget.get("txt_none").setVisible(lines.empty());
        Com_listView(widget.get("list_add_attr"), lines, {.fadeIn = false}, [](Node cell, const Value& line) {
            cell.get<UIRichText>("txt").setString(line);
        });
    }

    static void WearCallBack(int place) {
        Value item = getMaxEquip(place);
        if (!item) return;
        net().sendPbMsg(C_304_Int3StrMsg, {{"intValue", ItemConst::packgeIndex}, {"intValue2", item["currentIndexY"]},
                                           {"intValue3", kContainer}, {"strValue", item["realId"]}});
    }

    static void handleEquipClicked(int place) {
        Value item = wornAt(place);
        Record piece{{"posX", kContainer}, {"itemId", item["id"]}};
        Record takeOff{{"name", LangConst("common_off")}, {"actType", "takeOffEquip"}, {"params", piece}};
        TipsManager::showTips({{"itemInfo", item}, {"itemId", item["id"]}, {"posX", kContainer}, {"posY", place}}, List{takeOff});
    }

    void switchLook(bool ticked) const {
        Value set = getEquipMinLvTb();
        if (set) return net().sendPbMsg(C_1291_UpFashionResp, {{"usedFashionId", ticked ? set["fashionId"] : Value("-1")}});
        net().showErrTxt("请先激活技能");
        look_.setSelected(false);
    }

    CheckBox look_;
};
PANEL(Panel_huanxing);
