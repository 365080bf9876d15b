// Check boxes: a box with its mark, and a title behind it.
#include "engine/scene/canvas.h"
#include "engine/scene/pictures.h"
#include "engine/scene/titled.h"
#include "engine/skin.h"

namespace {

// A tap and toggle() both go through change(), which stores the new state before it calls the
// handler, so a handler that asks selected() gets the new answer. The pictures are kept as names,
// and draw() looks them up each time.
struct CheckBoxData : TitledData {
    WIDGET_DATA(CheckBoxData, CheckBox, NodeData)
    float side() const { return std::min(size.w, size.h); }        // the box stands at the left, the title behind it
    // At a size of 100 by 32 the title starts at 40 and is 60 wide. The lower bound of 1 keeps the
    // width positive while the node is no wider than its box.
    Rect titleArea() const override { return {side() + 8, 0, std::max(1.f, size.w - side() - 8), size.h}; }
    Align titleAlign() const override { return Align::Left; }
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void clicked() override { change(!selected); }
    void change(bool now) {
        selected = now;
        onChange(now);
    }

    std::string empty, mark;
    bool selected = false;
    Handler<bool> onChange;
};

// A picture that is found goes before the skin, for the box and for the mark separately. If it is
// selected and neither is found, one skin drawing stands for both and nothing is drawn below it.
void CheckBoxData::draw(Canvas& canvas, const Transform& at, Color tint) {
    // Centres the box in the height: 20 by 40 gives a side of 20 and a shift of 10.
    Transform box = Transform{1, 0, 0, 1, 0, (size.h - side()) / 2}.then(at);
    Rect area{0, 0, side(), side()};
    Picture below = Pictures::find(empty);
    Picture above = selected ? Pictures::find(mark) : Picture();
    if (below) canvas.picture(below, box, area, tint);
    else if (!selected || above) Skin::draw(canvas, Skin::has(empty) ? empty : "check", box, {area.w, area.h}, tint);
    if (above) canvas.picture(above, box, area, tint);
    else if (selected) Skin::draw(canvas, Skin::has(mark) ? mark : "check.on", box, {area.w, area.h}, tint);
}

}  // namespace

#define BOX(statement)                                     \
    if (auto* data = scene::dataAs<CheckBoxData>(*this)) { \
        statement;                                         \
    }                                                      \
    return *this

CheckBox CheckBox::create(std::string_view title) {
    auto data = std::make_unique<CheckBoxData>();
    data->anchor = {0.5f, 0.5f};
    data->touchable = true;
    data->size = {32, 32};
    CheckBox box(scene::adopt(std::move(data)).id());
    if (!title.empty()) box.setTitle(title);
    return box;
}

const CheckBox& CheckBox::setTitle(std::string_view title) const {
    auto* data = scene::dataAs<CheckBoxData>(*this);
    if (!data) return *this;
    data->setTitle(title);
    float width = data->title().setSize({}).as<Text>().textSize().w;           // as it is without shrinking
    // The 9 is the gap of 8 from titleArea() and one to spare: side 32 and a text of 50 make 91,
    // which leaves 51 for the title. placeTitle() has to follow, since measuring took the title's
    // size away.
    setSize({data->side() + (width > 0 ? 9 + width : 0), data->size.h});
    data->placeTitle();
    return *this;
}

std::string CheckBox::title() const {
    auto* data = scene::dataAs<CheckBoxData>(*this);
    return data ? data->titleText() : "";
}

const CheckBox& CheckBox::load(std::string_view empty, std::string_view mark) const {
    if (auto* data = scene::dataAs<CheckBoxData>(*this)) {
        data->empty = empty;
        data->mark = mark;
    }
    return *this;
}

bool CheckBox::selected() const {
    auto* data = scene::dataAs<CheckBoxData>(*this);
    return data && data->selected;
}

// Silent, unlike toggle(): the handler is not called.
const CheckBox& CheckBox::setSelected(bool on) const { BOX(data->selected = on); }
const CheckBox& CheckBox::toggle() const { BOX(data->change(!data->selected)); }
const CheckBox& CheckBox::onChange(std::function<void(bool)> handler) const { BOX(data->onChange = std::move(handler)); }
