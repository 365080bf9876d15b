// The lower end of the chat window: what the player writes, the emoticons, items and places that go into it, and recordings.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"
#include "engine/widgets.h"

class ChatInput {
public:
    void bind(Node window);
    void setPrompt(const std::string& text) const;
    int channel = -1;                              // a CHANNEL_TAG; where the text goes

private:
    void open(const char* box) const;              // one of the boxes over the row; "" closes them
    void write(const std::string& text) const;     // behind what is there

    void showEmoticons();
    void showItems(int kind);
    void addItem(const Value& item);
    void addPlace();
    void bindSettings() const;

    void edited();
    void send();
    std::string compose(std::string text);
    std::string refusal() const;                   // why nobody can be reached, if so

    void bindVoice();
    void stopRecording(bool cancel) const;

    Node window_;
    EditBox txt_input_;
    int emojNum = 0;                               // since the last text
    struct Place { std::string name, pos, link; } place_;
    struct Item { std::string name, link; };
    std::vector<Item> items_;
    bool voiceCancels_ = false, voiceFailed_ = false;
    int timer_ = 0;                                // of the recording
};
