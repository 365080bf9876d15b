/*
 * Makes texts from a set of options, hangs handlers on nodes for tips, help and life events, and
 * turns values into picture names or characters. Nothing is stored between calls: what a handler
 * needs later is captured in it. The functions stand alone, none calling another.
 */
#include "app/myutil/labels.h"

#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"

namespace MyUtil {

Text newUILabel(const LabelOptions& options) {
    Text label = Text::create(options.text, options.fontSize, options.color);
    label.setFont(options.font, options.fontSize).setName(options.mName);
    // An option left empty is not applied, so the label keeps what Text::create gave it.
    if (options.contentSize) label.setSize(*options.contentSize);
    if (options.anchor) label.setAnchor(*options.anchor);
    if (options.position) label.setPosition(*options.position);
    if (options.opacity) label.setOpacity(*options.opacity);
    if (options.outline) label.setOutline(*options.outline, options.outlineSize);
    return label;
}

void regisTouchTipsListener(Node node, const Value& tip) {
    node.onTouch([tip](const Touch& touch) {
        // Moving the finger leaves the tip open; each phase other than Began and Moved closes it.
        if (touch.phase == Touch::Began) LayerManager::open("Panel_touch_tips", tip);
        else if (touch.phase != Touch::Moved) LayerManager::close("Panel_touch_tips");
    });
}

void bindHelp(Node button, std::string_view entry) {
    // The entry is copied because the view may be gone by the time of the tap, and its text is
    // looked up only then.
    button.onClick([entry = std::string(entry)] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst["txt_sys_desc"][entry]}}); });
}

void registerNodeEvent(Node node, Callback<void(Node)> enter, Callback<void(Node)> exit, Callback<void(Node)> cleanup) {
    if (enter) node.onEnter([node, enter] { enter(node); });
    if (exit) node.onExit([node, exit] { exit(node); });
    if (cleanup) node.onRemoved([node, cleanup] { cleanup(node); });
}

void addNodeAfterDrawCallBack(Node node, std::function<void()> call) {
    node.every(0, [call = std::move(call)](double) { call(); });
}
void addNodeAfterDrawOnceCallBack(Node node, std::function<void()> call) { node.after(0, std::move(call)); }

std::string getMapTitleRes(int status) {
    constexpr const char* kTitles[]{"", "ch0008", "ch0010", "ch0007", "ch0009"};
    // Place 0 only pads the table: 1 gives "ch0008", 4 gives "ch0009", and the test keeps other
    // numbers out of it.
    return status >= 1 && status <= 4 ? kTitles[status] : "";
}

std::vector<std::string> convertToCharTable(const Value& value) {
    std::vector<std::string> characters;
    bool leads = false;                            // what follows belongs to the last character
    for (char c : value.str()) {
        auto byte = static_cast<unsigned char>(c);
        // ASCII or the first byte of a longer UTF-8 sequence starts an entry: 61 E4 B8 AD becomes
        // "a" and "中".
        if (byte <= 0x7f || (byte >= 0xc2 && byte <= 0xf4)) {
            characters.emplace_back(1, c);
            leads = true;
        } else if (byte <= 0xbf && leads) {
            characters.back() += c;
        } else {
            // A byte that can begin nothing is dropped, and so are the continuation bytes behind
            // it.
            leads = false;
        }
    }
    return characters;
}

}  // namespace MyUtil
