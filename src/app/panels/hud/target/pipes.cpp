/*
 * Splits life into pipes of equal size and draws only the top one, the full one beneath it and a
 * trail between them. reset must come before the first draw of a new monster, because it sets the
 * pipe size and forces a new layout.
 */
#include "app/panels/hud/target/pipes.h"

#include <algorithm>
#include <cmath>

#include "engine/widgets.h"

void FillBar::show(double share) const { image_.setSize({full_.w * static_cast<float>(std::clamp(share, 0.0, 1.0)), full_.h}); }

Pipes::Pipes(Node box) : box_(box), trail_(box.get("head_bar_hd")) {
    for (size_t i = 0; i < bars_.size(); ++i) bars_[i] = FillBar(box.get("head_bar_" + std::to_string(i + 1)));
}

void Pipes::reset(double maxHp, double pipeCount) {
    perPipe_ = std::max(1.0, std::floor(maxHp / std::max(1.0, pipeCount)));
    drawn_ = -1;
}

void Pipes::freshMonsterBlood(double shownHp, double realHp) {
    // With 100 per pipe, 250 is pipe 3 half full, 200 is pipe 2 full, and 0 is pipe 1 empty.
    auto pipesOf = [this](double hp) { return std::max<int64_t>(1, Value(std::ceil(hp / perPipe_)).i64()); };
    auto shareOf = [&](double hp) { return hp / perPipe_ - static_cast<double>(pipesOf(hp) - 1); };
    int64_t left = pipesOf(shownHp), reallyLeft = pipesOf(realHp);
    if (left != drawn_) layOut(left);
    if (reallyLeft == left) barOf(left).show(shareOf(realHp));
    else barOf(left).show(reallyLeft > left ? 1 : 0);
    trail_.show(shareOf(shownHp));
}

void Pipes::layOut(int64_t left) {
    enum Layer { Below = 1, Trail, Top };
    drawn_ = left;
    for (const FillBar& bar : bars_) bar.node().setVisible(false);
    if (left > 1) {
        barOf(left - 1).node().setVisible(true).setZ(Below);
        barOf(left - 1).show(1);
    }
    trail_.node().setZ(Trail);
    barOf(left).node().setVisible(true).setZ(Top);
    box_.get<Text>("txt_count").set(std::to_string(left));
}
