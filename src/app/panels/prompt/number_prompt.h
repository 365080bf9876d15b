// A question that is answered with a number: how many, or for how much.
#pragma once
#include "app/ui/panel.h"

class NumberPrompt : public Panel {
public:
    void onUpdate(const Value& request) override;  // as PromptManager asks it

protected:
    Node load(const char* layout);                 // and binds what both questions have

private:
    void take(double number);
    void show(double number);

    Value request_, options_;
    double number_ = 0, lowest_ = 1, highest_ = 1;
    EditBox edit_count_;
};
