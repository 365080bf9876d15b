// The tip of something that is looked at: its name over a preview, a column of titled blocks, and the buttons of an item's tip.
//
//     Node init(const Value& args) override {
//         begin(row["name"]);
//         MyUtil::showBinEffect(row["effect"], stages(1)[0]);
//         addBlock(LangConst("txt_title_desc"), row["desc"].str());
//         return finish(args["actions"]);
//     }
//
// Register it with .layerLv = 4 and .shade = 1, so that a tap beside it closes it.
#pragma once
#include <vector>

#include "app/ui/panel.h"
#include "engine/scroll.h"

class BlockTip : public Panel {
protected:
    static constexpr float kBlockGap = 8;

    void begin(const Value& title);
    std::vector<Node> stages(int count);           // places for figures or effects, side by side in the header
    void addBlock(const std::string& title, const std::string& body, float gap = kBlockGap);      // both are markup
    Node finish(const Value& actions);             // the records of TipsManager; answers the widget

    static std::string green(const std::string& text);         // a value within a block

private:
    ListView list_;
    Node header_;
    float height_ = 0;                             // of the column
};
