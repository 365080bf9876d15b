// Three buttons that feed something: once, again and again, and stop. One request is under way at a time, and the next one goes
// out only on the answer to the last, however quickly the player stops and starts.
//
//     <AutoUpgrade once="喂养" again="自动喂养"/>                      btn_up, btn_up_auto and btn_stop_auto
//
//     auto_.bind(*this, widget, {.nextStep = [this] { return UpgradeStep{
//         .id = C_3321_IntIdMsg, .body = {{"intValue", type_}},
//         .store = ..., .draw = ...,                                  // as those of ask()
//         .goesOn = [level = level()](const Value& answer) { return answer["intValue"] == level; }}; }});
//
// It is a member of its page, which calls stop() when it comes to show another subject().
#pragma once
#include <optional>

#include "app/ui/panel.h"

struct UpgradeStep {                               // in this order
    int id = 0;                                    // of the request; 0: there is nothing to send, and the run ends
    Value body = {};
    AskStep store = {}, draw = {};
    std::function<bool(const Value& answer)> goesOn = {};      // the stop rule, asked after both; without one the run ends
};

class AutoUpgrade {
public:
    struct Options {                               // in this order
        std::function<UpgradeStep()> nextStep;
        std::function<bool()> mayStart = {};       // false refuses a run; tell the player why
        bool staysAfterRefusal = false;            // the stop button does, though nothing more is sent
        bool waitsForNews = false;                 // a run goes on at goOn(), not on the answer, and has no stop rule
    };

    void bind(Panel& page, Node buttons, Options options);

    void sendOnce();                               // ends a run; also for the button that activates or breaks through
    void start();
    void goOn();                                   // what the last step gave was told, before its answer or after
    void stop();
    bool isRunning() const { return is_auto_; }

private:
    void send();
    void setRunning(bool running);
    bool hasJustEnded() const;
    void updateBtnStatus() const;

    Panel* page_ = nullptr;
    Node buttons_;
    Options options_;
    bool is_auto_ = false;
    double endedAt_ = -1e9;                        // ms; not by its button
    bool hasNews_ = false;                         // they came before the answer
    std::optional<Value> sentFor_;                 // the subject of the step that is under way
};
