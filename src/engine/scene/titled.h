// A widget that carries a title: a Text child named "title", made when there is something to say.
#pragma once
#include "engine/scene/data.h"
#include "engine/widgets.h"

struct TitledData : NodeData {
    virtual Rect titleArea() const = 0;
    virtual Align titleAlign() const { return Align::Centre; }
    void resized() override { placeTitle(); }

    Text title() const;                            // nothing when there is none yet
    Text makeTitle();
    void placeTitle();
    void setTitle(std::string_view text) {
        if (!text.empty() || title()) makeTitle().set(text);
    }
    std::string titleText() const { return title().text(); }
};
