// A question that is answered with a number: how many, or for how much.
#pragma once
#include "app/ui/panel.h"
#include "app/ui/widgets/count_picker.h"

class NumberPrompt : public Panel {
public:
    void onUpdate(const Value& request) override;  // as PromptManager asks it

protected:
    Node load(const char* layout);                 // and binds what both questions have

private:
    Value request_, options_;
    CountPicker number_;
    std::optional<int> told_;
};
