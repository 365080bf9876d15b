// The form for a suggestion or the report of a fault: a page of the hall, and a window of its own.
#include "app/ui/window.h"

namespace {

// One form serves two panels that differ in their layout file alone. The title is typed in a
// separate input window and kept in a member, the kind comes from a drop-down and the content from
// an edit box. Sending checks title and content for blanks, posts all three as one list, and
// closes the window after the server has accepted them.
Value kinds() { return List{"游戏建议", "游戏BUG"}; }
// An empty text counts as blank too, but a tab or a line break counts as content.
bool isBlank(const std::string& text) { return text.find_first_not_of(' ') == std::string::npos; }

class FeedbackForm : public Panel {
public:
    explicit FeedbackForm(const char* layout) : layout_(layout) {}

    Node init(const Value&) override {
        widget = LayerManager::LoadWidget(layout_);
        widget.get("img_title").onClick([this] { askForTitle(); });
        type_ = dropDown(widget.get("img_type"), {.choices = DropDown::numbered(kinds()), .chosen = 1, .list = "list_type"});
        createEditBox();
        widget.get("btn_tijiao").onClick([this] { sendFanKui(); });
        return widget;
    }

private:
    void askForTitle() {
        constexpr char kPlaceholder[] = "请输入问题的标题";
        // The raw title is kept apart from the label, which shows the placeholder for an empty
        // one. The check before sending must therefore use the member and not the label.
        auto typed = [this, kPlaceholder](const std::string& text) {
            title_ = text;
            widget.get<Text>("txt_input_title")
                .set(text.empty() ? kPlaceholder : text)
                .setColor(Color::hex(text.empty() ? 0x9A948A : 0xFAE9C4));
        };
        Com_inputPanel({.placeHolder = kPlaceholder, .lastContent = title_, .callback = whileOpen(typed)});
    }

    void createEditBox() {
        content_ = widget.get<EditBox>("img_content");
        content_.onEvent([box = content_, hint = widget.get("txt_empty")](std::string_view event) {
            // The hint stays hidden while the player types and returns on another event if the box
            // is still blank.
            hint.setVisible(event != "began" && event != "changed" && isBlank(box.text()));
        });
    }

    void sendFanKui() {
        if (isBlank(title_)) return net().showErrTxt("请输入反馈的问题");
        if (isBlank(content_.text())) return net().showErrTxt("请输入反馈的内容");
        // The server gets the values by position: title, kind, content.
        const List form{title_, kinds()[type_.chosen()], content_.text()};
        ask(C_3008_List, {{"list", form}}, {.store = [this] { handleReceiveInfo(); }});
    }

    void handleReceiveInfo() const {
        net().showErrTxt("已成功提交，谢谢您的反馈");
        if (widget) close();
    }

    // Kept as a bare pointer, so it must outlive the form; both panels pass string literals.
    const char* layout_;
    std::string title_;
    DropDown type_;
    EditBox content_;
};

}  // namespace

class Panel_fuli_fankui : public FeedbackForm {
public:
    Panel_fuli_fankui() : FeedbackForm("uilayout/UI_fankui.csb") {}
};
PAGE(Panel_fuli_fankui);

class Panel_fankui_base : public FeedbackForm {
public:
    Panel_fankui_base() : FeedbackForm("uilayout/UI_fankui_base.csb") {}
};
PANEL(Panel_fankui_base);
