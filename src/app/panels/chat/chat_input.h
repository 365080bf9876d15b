// The lower end of the chat window: what the player writes, the emoticons, items and places that go into it, and recordings.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"
#include "engine/widgets.h"

class ChatInput {
public:
    void bind(Node window);
    void awaitText() const;                        // on a PC the keys write at once
    void setPrompt(const std::string& text);
    void closeBoxes() const { open(""); }
    void dropRecording();                          // one that is running
    int channel = -1;                              // a CHANNEL_TAG; where the text goes

private:
    void open(const char* box) const;              // one of the boxes over the row; "" closes them
    void bindField();
    void askForText();
    void setText(const std::string& text) const;
    void write(const std::string& text) const;     // behind what stands there

    void showEmoticons();
    void showItems(int kind);
    void addItemLink(const Value& item);
    void addPlace();
    void addSetStatus() const;

    void sendMsg();
    bool send(const std::string& text) const;      // false: it is too long
    std::string compose(std::string text) const;
    std::string withItemLinks(std::string text) const;
    std::string judgeSpeak() const;                // why nobody can be reached, if so

    void bindVoice();
    void startRecording();
    void showRecordAni(double secondsLeft) const;
    bool hideRecording();                          // false: none was running
    void showVoiceState(int state);

    Node window_;
    EditBox txt_input_;
    std::string prompt_;
    int emojNum = 0;                               // since the last text
    struct Place {
        std::string name, pos, link;
        std::string label() const { return name + "(" + pos + ")"; }
    } place_;
    struct Item { std::string name, link; };
    std::vector<Item> pos_item_;
    bool voiceCancels_ = false, voiceFailed_ = false;
    int timer_ = 0;                                // of the recording, while it runs
};
