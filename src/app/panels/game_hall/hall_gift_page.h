// The pages of the game hall's windows. The argument of each is its tab's row: {type, title, imgId, imgTitle}.
#pragma once
#include <functional>
#include <string>

#include "app/ui/panel.h"

// Background and heading, and the buttons "btn_member" and "btn_yearly" where the page has them.
void showHallFrame(Node page, const Value& tab);

// A page of gifts, whose statuses it asks for at each choice of its tab. Who may claim what is the server's to say.
class HallGiftPage : public Panel {
public:
    struct Messages {
        int query, claim;
    };
    static const Messages kPrivileges, kMembership;

    HallGiftPage(std::string layout, Messages messages) : layout_(std::move(layout)), messages_(messages) {}

    Node init(const Value& args) override;
    void onOpen(const Value& tab) override;
    Value subject() const override { return type_; }

protected:
    virtual void draw() = 0;

    // A gift is named by its position among the page's rows; the only gift of a page has none.
    static constexpr int kOnlyGift = 0;
    int type() const { return type_; }
    int statusOf(int position) const;
    void showGift(Node cell, const Value& row, int position);                  // in the nodes of a ClaimRow
    void showOnlyGift(const Value& row, std::function<void()> go = {});        // in "list_prizes" and the page's <Claim/>
    void claim(const Value& row, int position);

private:
    void takeStatuses(const Value& body, int result);

    const std::string layout_;
    const Messages messages_;
    int type_ = 0;
    Value statuses_ = Record{};                    // type -> position -> status
};
