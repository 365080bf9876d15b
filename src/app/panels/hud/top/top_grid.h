// Where the buttons of the top grid stand, unfolded and folded. Rows fill from the right.
//
// The grid never takes more than three lines between the player's card and the map strip. What does not fit there waits
// behind "btn_more", which opens it in further lines.
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "app/panels/hud/top/top_button.h"

class TopGrid {
public:
    TopGrid() = default;
    explicit TopGrid(Node layer);

    // A row's button goes to its row of the grid; to the third when the second holds so many already. Then arrange().
    void add(TopButton button, size_t secondRowHolds);
    void remove(TopButton button);
    void arrange(bool slide);

    bool isShow() const { return isShow_; }
    void showOrHide(bool show, bool animate);
    void showMore(bool show);
    bool showsMore() const { return showsMore_; }
    void tellTargetFrame() const;                  // where it ends: the frame has its place where the unfolded grid may reach
    void refreshDots() const;                      // of the fold button and of "btn_more": for the buttons that they hide

    float scale() const { return scale_; }
    Vec2 pitch() const { return pitch_; }
    Vec2 slot(int column, int line) const;         // both from 1

private:
    struct Entry {
        TopButton button;
        Vec2 place = {};                           // while unfolded
        bool isFurther = false;                    // behind "btn_more"
        std::optional<Vec2> stay = {};             // while folded
    };

    void insert(int number, TopButton button);     // into a row, by "colId" and then by id
    void fitToScreen();
    int columnsRightOf(float screenX) const;
    void findPlaces();
    void findStaySlots();
    void put(const Entry& entry) const;
    void fly(const Entry& entry) const;
    void showControls() const;
    bool shows(const Entry& entry) const;
    Vec2 placeNow(const Entry& entry) const { return !isShow_ && entry.stay ? *entry.stay : entry.place; }

    Node layer_, fold_, boss_, more_, furtherGround_;
    std::map<int, std::vector<Entry>> rows_;
    float scale_ = 1, initX_ = 0;
    Vec2 pitch_;
    int furtherCount_ = 0;
    bool isShow_ = false, showsMore_ = false;
};
