// What an attribute of the chakra wheel gives now and at its next level: {type, lv}.
#include <algorithm>

#include "app/manager/config/awakening.h"
#include "app/manager/config/levels.h"
#include "app/panels/chakra/chakra.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace {

constexpr char kGrey[] = "#aaaaaa";

// The row has no name of its own to show: the name is that of its first magic id.
Value nameOf(const Value& row) { return getMagicCfg(row["magicIds"][1])["name"]; }

std::string valueText(const Value& row, int level) {
    Value value = chakraValue(row, level);
    // chakraValue answers a list for a range and a number otherwise, and the two need different
    // percent handling.
    return MyUtil::getMagicValueTxt(row["magicIds"][1], value, value.isList() ? MyUtil::Percent::Raw : MyUtil::Percent::Exact);
}

std::string attributeText(const Value& row, int level, const char* color) {
    return formatText("<font color='%s'>%s:%s</font>", {color, nameOf(row), valueText(row, level)});
}

}  // namespace

class Panel_lunpan_attr_tips : public Panel {
public:
    Node init(const Value& args) override {
        int level = args["lv"].i();
        Value row = getGameLunPanCfgByTypeLv(args["type"], level);
        // Without a row for this type and level there is nothing to show, and an empty node is
        // answered before any layout is loaded.
        if (!row) return {};
        widget = LayerManager::LoadWidget("uilayout/UI_lunpan_attr_tips.csb");
        setItemInfo(row, level);
        widget.get<UIRichText>("txt_now").setString(attributeText(row, level, level > 0 ? MyUtil::kValueColor : kGrey));
        // The next level is at least 1, even if a level below 0 is passed in.
        setNextAttr(args["type"], std::max(level + 1, 1));
        // Comes after the texts and the visibility of lay_next are set, since the arrangement
        // depends on both.
        Layout::arrange(widget);
        widget.onClick([this] { close(); });
        return widget;
    }

private:
    void setItemInfo(const Value& row, int level) const {
        showArtOver(widget.get("img_skill_bg"), row["imageColor"].str());
        MyUtil::loadTextureToVirutalSize(widget.get("img_skill"), row["imageName"], true);
        widget.get<Text>("txt_name").set(nameOf(row));
        widget.get<Text>("txt_level").set(Value(level));
    }

    void setNextAttr(const Value& type, int level) const {
        Value row = getGameLunPanCfgByTypeLv(type, level);
        // Past the last level there is no row, so the whole block for the next level disappears.
        widget.get("lay_next").setVisible(bool(row));
        if (!row) return;
        // Asking for the value at level 1 gives what a single level adds, by the next level's row.
        // With a parameter of 20 and a gap of 10 that is 2, while the full value at level 38 is
        // 76.
        std::string gain = formatText("<font color='#E6D4BD'>     %s</font><img src='mainarrow_up.png' w='19' h='20'/>", {valueText(row, 1)});
        widget.get<UIRichText>("txt_next").setString(attributeText(row, level, kGrey) + gain);
    }
};

static Value sample() { return {{"lv", 37}, {"type", 1}}; }
PANEL(Panel_lunpan_attr_tips, .layerLv = 4, .align = PanelAlign{.offset = {0, -10}}, .shade = 1, .openNoSound = 1, .sample = sample);
