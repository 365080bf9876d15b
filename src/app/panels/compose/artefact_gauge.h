// The artefact value that recycling fills, what the picked pieces would add to it, and the wheel that a full value turns.
#pragma once
#include "engine/node.h"

class ArtefactGauge {
public:
    void build(Node ground);                       // follows the player's values from then on
    void setRecyclePreShow(double gain);

private:
    void handleSQParams();
    void showPreview(double reached) const;
    void turnWheel() const;
    void showHelp() const;

    Node ground_;
    double value_ = 0, full_ = 0, previewEnd_ = 0;
    int rolling_ = 0;                              // the timer of the preview
};
