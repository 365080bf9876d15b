// The floating texts that the player is shown from now on.
#pragma once
#include <memory>

#include "app/net/NetClient.h"

class Told {
public:
    Told() {
        net().addEventListener(EVENT_TEXT_TIPS, [text = text_](const Value& event) { *text = event["params"]["text"].str(); });
    }
    std::string last() const { return std::exchange(*text_, {}); }     // and forgets it

private:
    std::shared_ptr<std::string> text_ = std::make_shared<std::string>();
};
