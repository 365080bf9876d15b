// Asks the player for one line of text or a number, over everything else.
#pragma once
#include <functional>
#include <string>

#include "core/value.h"
#include "engine/node.h"

struct InputOptions {
    std::string placeHolder = {};
    Value lastContent = {};                        // the text to start with
    bool inputMode = false;                        // digits only
    int maxLen = 0;                                // characters
    std::function<void(const std::string& text)> callback = {};    // with the text as typed; not when the player gives up
};

class Com_inputPanel {
public:
    explicit Com_inputPanel(InputOptions options);
    void close() const { shade_.remove(); }

private:
    Node shade_;
};
