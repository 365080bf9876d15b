// The chat button and the two that it folds out: to answer who wrote in private, and to the guild. They glow while a line waits.
#pragma once
#include "engine/widgets.h"

class ChatButtons {
public:
    enum Which { Private = 1, Guild };

    explicit ChatButtons(Node layer);
    void setChatBtnAction(int which, bool on);
    void showPrivateLine(const Value& line);

private:
    Button main_, private_, guild_;
    bool privateWaits_ = false, guildWaits_ = false;
    int frame_ = 0;
    Value last_private_people_;                    // {id, name, serverId}
};
