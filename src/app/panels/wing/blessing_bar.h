// The blessing that a wing has gathered on its level: the bar with its numbers, and the line that tells when it is cleared.
#pragma once
#include "app/panels/wing/wing_line.h"
#include "app/ui/widgets/Com_progressBar.h"

class BlessingBar {
public:
    void bind(Node page);
    void show(const WingLine& line, bool gained);  // what was just gained flashes and flows in

private:
    void set(double blessing) const;
    void flowTo(double blessing) const;

    Node frame_, head_;
    Com_progressBar bar_;
    Text time_;
    double need_ = 0;
};
