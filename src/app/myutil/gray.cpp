/*
 * Turns widgets grey and back. Most kinds leave this to the node, but a text or rich text has its
 * colours replaced, so the old ones are kept in the fields of the node. Whether such a field
 * exists also tells if the widget is grey now: a repeated call does nothing, and grey is never
 * saved as the old look.
 */
#include "app/myutil/gray.h"

namespace MyUtil {

void setGray(Node widget, bool gray) {
    if (scene::isKind(widget, "Text")) setTxtGray(Text(widget.id()), gray);
    else if (scene::isKind(widget, "RichText")) setRichTxtGray(UIRichText(widget.id()), gray);
    else widget.setGray(gray);
}

void setAllGray(Node widget, bool gray) {
    for (const Node& child : widget.children()) setGray(child, gray);
}

void setGray2(Node node, std::optional<bool> gray) {
    if (gray) node.setGray(*gray);
}

void setSpriteGray(Node sprite, std::optional<bool> gray, int opacity) {
    // Back from grey the opacity is always 255, whatever it was before.
    if (gray) sprite.setGray(*gray).setOpacity(*gray ? opacity : 255);
}

void setTxtGray(Text text, bool gray) {
    Value before = text.fields()["d_color"];
    // Also leaves a text alone that was never grey, so below this line there is a saved colour
    // whenever one is needed.
    if (gray == bool(before)) return;
    if (gray) text.fields().set("d_color", text.color().text());
    else text.fields().remove("d_color");
    text.setColor(gray ? Color{170, 170, 170} : Color::parse(before.str()));
}

// Every colour that is written in the markup becomes grey.
static std::string grayMarkup(const std::string& markup) {
    std::string result;
    for (size_t at = 0; at < markup.size();) {
        result += markup[at];
        if (markup[at++] != '#') continue;
        while (at < markup.size() && std::isalnum(static_cast<unsigned char>(markup[at]))) ++at;
        result += "AAAAAA";
    }
    return result;
}

// "str" alone marks the grey state. "font_color" may stay behind afterwards, as the next turn to
// grey overwrites it.
void setRichTxtGray(UIRichText text, bool gray) {
    Value fields = text.fields();
    if (!text || gray == fields.has("str")) return;
    if (gray) {
        // Both must be saved before the line below replaces them.
        fields.set("str", text.getString());
        fields.set("font_color", text.getFontColor());
        text.setFontColor("#AAAAAA").setString(grayMarkup(text.getString()));
    } else {
        text.setFontColor(fields["font_color"].str()).setString(fields["str"]);
        fields.remove("str");
    }
}

void setButtonEnable(Node button, bool enabled) {
    button.setTouchable(enabled);
    setGray(button, !enabled);
}

Text checkTextColor(Text text, bool condition) {
    text.setColor(condition ? Const::COLOR_GREEN1 : Const::COLOR_RED1);
    return text;
}

}  // namespace MyUtil
