// Handles of the widget kinds. Lists that scroll are in scroll.h, rich text is in rich_text.h.
#pragma once
#include "engine/node.h"

// Builds the setters that every widget inherits so that they answer the widget itself.
#define WIDGET(Type, Base)                           \
    static constexpr std::string_view kKind = #Type; \
    Type() = default;                                \
    explicit Type(NodeId id) : Base(id) {}           \
    explicit Type(const Value& value) : Base(value) {}

// A picture: a frame of a loaded sheet by that name, else a file. Where neither exists the skin draws a
// stand-in, so a window is usable without art.
class Image : public Node {
public:
    WIDGET(Image, Node)
    static Image create(std::string_view picture = {});
    const Image& load(std::string_view picture) const;     // takes the picture's own size unless a size was set
    std::string picture() const;
    bool loaded() const;                                   // the picture exists
    Size naturalSize() const;
    const Image& useNaturalSize() const;
    const Image& setInsets(float left, float top, float right, float bottom) const;   // nine-slice: these borders keep their width
    // Only this part of the picture, which may stand there turned clockwise.
    const Image& setRegion(Rect pixels, bool turned = false) const;
};

// A plain area in one colour.
class ColorLayer : public Node {
public:
    WIDGET(ColorLayer, Node)
    static ColorLayer create(Color color, Size size);
};

enum class Align { Left, Centre, Right };

class Text : public Node {
public:
    WIDGET(Text, Node)
    static Text create(std::string_view text = {}, float fontSize = 20, Color color = {});
    const Text& set(std::string_view text) const;
    const Text& set(const Value& value) const { return set(std::string_view(value.str())); }
    const Text& set(const std::string& text) const { return set(std::string_view(text)); }
    const Text& set(const char* text) const { return set(std::string_view(text)); }
    std::string text() const;
    const Text& setFont(std::string_view file, float size) const;   // an unknown font falls back to the system's
    const Text& setFontSize(float size) const;
    float fontSize() const;
    const Text& setOutline(Color color, float width = 1) const;     // width 0: none
    const Text& setUnderline(bool on) const;
    const Text& setLineSpacing(float points) const;
    const Text& setWrap(float width) const;                         // breaks lines at this width; 0: only at line breaks
    const Text& setAlign(Align align) const;
    Size textSize() const;                                          // what the text takes, measured
};

class Button : public Node {
public:
    WIDGET(Button, Node)
    static Button create(std::string_view title = {}, std::string_view picture = {});
    const Button& load(std::string_view normal, std::string_view pressed = {}) const;
    std::string picture() const;                                    // the normal one
    const Button& setTitle(std::string_view title) const;
    std::string title() const;
    Text titleText() const;
    const Button& setBright(bool on) const;                         // off: grey, still takes taps
};

class CheckBox : public Node {
public:
    WIDGET(CheckBox, Node)
    static CheckBox create(std::string_view title = {});
    const CheckBox& setTitle(std::string_view title) const;         // stands behind the box and belongs to it
    std::string title() const;
    const CheckBox& load(std::string_view empty, std::string_view mark) const;      // the mark lies over the empty box
    bool selected() const;
    const CheckBox& setSelected(bool on) const;                     // silent
    const CheckBox& toggle() const;                                 // as a tap does, with the event
    const CheckBox& onChange(std::function<void(bool selected)> handler) const;
};

class ProgressBar : public Node {                                   // a straight bar, or a pie when radial
public:
    WIDGET(ProgressBar, Node)
    static ProgressBar create(std::string_view picture = {}, bool radial = false);
    const ProgressBar& setPercent(float percent) const;             // 0-100; more shows full
    float percent() const;
    const ProgressBar& load(std::string_view picture) const;
    const ProgressBar& setReverse(bool on) const;                   // from the right, or counter-clockwise
};

class Slider : public Node {
public:
    WIDGET(Slider, Node)
    static Slider create();
    float percent() const;                                          // 0-100
    const Slider& setPercent(float percent) const;                  // silent
    const Slider& onChange(std::function<void(float percent)> handler) const;
};

class EditBox : public Node {
public:
    WIDGET(EditBox, Node)
    static EditBox create(Size size);
    std::string text() const;
    const EditBox& set(std::string_view text) const;
    const EditBox& setPlaceholder(std::string_view text, float fontSize = 0) const;      // 0: as large as the text
    const EditBox& setMaxLength(int characters) const;              // of what is typed
    const EditBox& setNumeric(bool on) const;                       // digits only
    const EditBox& setPassword(bool on) const;
    const EditBox& setMultiline(bool on) const;                     // the return key breaks the line; the text begins at the top
    bool multiline() const;
    const EditBox& setKeepsFocus(bool on) const;                    // the return key doesn't end the input
    const EditBox& setFontSize(float size) const;
    const EditBox& setAlign(Align align) const;
    const EditBox& load(std::string_view picture) const;            // behind the text, in place of the skin's frame
    // "began", "changed" with each key, "enter" with the return key, and when the input ends by that or by a tap elsewhere
    // "ended", then "return".
    const EditBox& onEvent(std::function<void(std::string_view event)> handler) const;
    const EditBox& focus() const;
    const EditBox& blur() const;                                    // ends the input, as a tap elsewhere does
    static Node focused();                                          // the box that the keys go to, if any
};
