// The notes of the latest update, and its reward.
#include "app/manager/config/globals.h"
#include "app/manager/config/table_files.h"
#include "app/panels/welfare/welfare_dots.h"
#include "app/ui/window.h"
#include "app/util.h"

// Builds the notes as one rich text from a table and lists the reward with its claim button.
// Claiming stores the new state, updates the red dots and then swaps the button for the stamp.
class Panel_fuli_gonggao : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_free_notice.csb");
        MyUtil::downAndLoadTexture(widget.get("bg2"), "imgbg/free_bg3.jpg", true);
        widget.get("btn_tcdw").onClick([this] { ask(C_42_NULL, {}, {.store = [this] { dealMsg42(); }}); });
        updateBtnState();
        initNotice();
        return widget;
    }

private:
    void initNotice() const {
        std::string notes;
        for (const Value& row : game::loadExcelCfg("GameGongGao").items()) {
            std::string line = (row["line"] ? row["line"].str() + "." : "") + row["desc"].str();
            // The colour wraps the number too, because it is added after it.
            if (row["color"]) line = formatText("<font color='%s' face='simhei.ttf'>%s</font>", {row["color"], line});
            util::addPart(notes, "<br/>", line);
        }
        widget.get<UIRichText>("lay_item").setString(notes);
        Layout::arrange(widget.get("scroll_item"));

        const auto rewards = MyUtil::itemsOf(GameConfigManager::getGlobalPars("updateSysOpenReward"));
        Com_listView(widget.get("list"), static_cast<int>(rewards.size()), [rewards](Node cell, const Value&, int index) {
            // A copy, since the captured list is constant; places count from 1, the vector from 0.
            MyUtil::ItemInfo reward = rewards[static_cast<size_t>(index) - 1];
            reward.is_bind = 1;
            MyUtil::setItemInfo(cell.get("img_icon"), reward);
        });
    }

    void updateBtnState() const {
        // 0 means taken; any other value leaves the button visible.
        const bool isClaimed = net().gongGaoStauts.i() == 0;
        widget.get("img_geted").setVisible(isClaimed);
        widget.get("btn_tcdw").setVisible(!isClaimed);
    }

    void dealMsg42() const {
        net().setNoticeRewardTaken();
        checkWelfareDots();
        // The answer may come after the page has gone. The state and the dots are still updated,
        // but there is nothing to draw.
        if (widget) updateBtnState();
    }
};
PAGE(Panel_fuli_gonggao);
