// The pane in which a fashion or a title is refined: this level, the next one and what it costs.
#pragma once
#include <functional>

#include "app/panels/wardrobe/fashions.h"
#include "app/ui/panel.h"

namespace Wardrobe {

class RefinePane {
public:
    struct Subject {
        const LookKind* kind = nullptr;            // none on a tab whose looks are not refined
        std::string id = {};                       // "" while nothing is selected
    };
    RefinePane(Panel& window, std::function<Subject()> subject);
    RefinePane(const RefinePane&) = delete;

    void hide() const { pane_.setVisible(false); }
    void refresh() const;                          // if it shows
    // Another subject was selected. An open pane shows it, or closes and tells why; a closed one opens if it can be refined now.
    void followSelection() const;

private:
    bool try2ShowJingLian() const;                 // false: the player was told why not
    void sendJL() const;
    void refreshJLStar(int stars) const;
    void setAttrList(const char* list, const char* description, const Value& level) const;

    Panel& window_;
    Node pane_;
    std::function<Subject()> subject_;
};

}  // namespace Wardrobe
