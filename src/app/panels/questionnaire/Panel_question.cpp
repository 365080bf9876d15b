// The survey: all questions in one list, and all answers in one message.
#include <set>

#include "app/manager/config/events.h"
#include "app/manager/red_dots/checks.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/fit_to_rows.h"
#include "app/ui/window.h"

// Draws the configured questions, keeps the answers and sends them once all are complete. onOpen()
// adds a Question to questions_ for each row and has showQuestion() build its item, whose cells
// are drawn by showAnswer(). A tap goes to choose(), which changes the chosen set and refreshes
// the cells from it. submit() checks everything in order and stops at the first gap.
class Panel_question : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_question.csb");
        widget.get("btn_finish").onClick([this] { submit(); });
        return widget;
    }

    void onOpen(const Value&) override {
        const ListView list = widget.get<ListView>("list_question");
        // Questions are numbered from 1 without gaps; the first missing row ends the survey.
        for (int number = 1; Value row = GameConfigManager::getGameQuestionCfg()[std::to_string(number)]; ++number) {
            // Must come before showQuestion(), which looks the new entry up by its number.
            questions_.push_back({.kind = row["type"].i()});
            showQuestion(list.pushModel(), number, row);
        }
        MyUtil::showItems(widget.get("reward_list"), GameConfigManager::getGameQuestionReward());
        RedNodeManager::setWenJuanCheckState();
    }

private:
    enum Kind { kSingle, kMultiple, kFreeText };
    struct Question {
        int kind = kSingle;
        bool wasTapped = false;
        // Sorted and without duplicates, so the order of tapping doesn't show in the message.
        std::set<int> chosen = {};
        EditBox input = {};
        Com_listView answers = {};
    };

    Question& question(int number) { return questions_[static_cast<size_t>(number) - 1]; }

    void showQuestion(Node item, int number, const Value& row) {
        constexpr size_t kColumns = 3;
        const bool isFreeText = question(number).kind == kFreeText;
        item.get<Text>("txt_title").set(formatText("%d.%s", {number, row["title"]}));
        item.get("input_bg").setVisible(isFreeText);
        question(number).input = item.get<EditBox>("txt_input");

        const ListView answers = item.get<ListView>("list_answer");
        answers.setVisible(!isFreeText);
        // Rounds up to whole rows: seven answers in three columns need (7 + 2) / 3 = 3.
        fitToRows(answers, (row["answer"].size() + kColumns - 1) / kColumns);
        Layout::arrange(item);
        // Holds the number and not a reference to the Question, because questions_ may move its
        // entries as it grows.
        auto drawAnswer = [this, number](Node cell, const Value& text, int answer) { showAnswer(cell, text, number, answer); };
        question(number).answers = Com_listView(answers, row["answer"], {.hideTailItem = true, .fadeIn = false}, drawAnswer);
        // The list is already as high as its rows, so it needn't scroll inside the outer list.
        question(number).answers.setNoMove(true);
    }

    void showAnswer(Node cell, const Value& text, int number, int answer) {
        const bool isChosen = question(number).chosen.contains(answer);
        // Both cases load an image, since a refreshed cell may still show the other state.
        if (isChosen) showArtOr(cell.get("img_bg"), "img_list_1.png", "cell.selected");
        else showArtOr(cell.get("img_bg"), "img_list.png", "cell");
        const CheckBox box = cell.get<CheckBox>("check_box");
        if (question(number).kind == kMultiple) box.load("btn_duoxuan.png", "btn_duoxuangou.png");
        box.setSelected(isChosen);
        cell.get<Text>("txt_answer").set(text);
        cell.onClick([this, number, answer] { choose(question(number), answer); });
    }

    static void choose(Question& asked, int answer) {
        asked.wasTapped = true;
        // A single choice replaces the last one. For several, a second tap takes the answer out:
        // erase() returns 0 only if it wasn't there, and then it is inserted.
        if (asked.kind != kMultiple) asked.chosen = {answer};
        else if (!asked.chosen.erase(answer)) asked.chosen.insert(answer);
        asked.answers.refresh();
    }

    void submit() {
        constexpr size_t kFewestOfSeveral = 2;
        List answers;
        for (const Question& asked : questions_) {
            // Each question passed so far has pushed one answer, so this is the number shown in
            // its title.
            const int number = static_cast<int>(answers.size()) + 1;
            std::string text = asked.input.text();
            // Answers 3 and 1 become "1,3,"; a free text has nothing chosen and stays as typed.
            for (int answer : asked.chosen) text += std::to_string(answer) + ",";
            if (asked.kind == kFreeText ? text.empty() : !asked.wasTapped) return net().showErrTxt(formatText("第%d题未答", {number}));
            // Also catches a question whose answers were all tapped off again: it counts as tapped
            // but has none chosen.
            if (asked.kind == kMultiple && asked.chosen.size() < kFewestOfSeveral)
                return net().showErrTxt(formatText("第%d题是多选题", {number}));
            answers.push(text);
        }
        net().sendPbMsg(C_3008_List, {{"list", answers}});
    }

    std::vector<Question> questions_;
};
PANEL(Panel_question);
