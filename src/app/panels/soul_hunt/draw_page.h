// The first page of a soul hunt: five tiers to draw at, and the grid in which what was drawn waits to be devoured or picked up.
// The server keeps grid, tiers and prices.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "app/panels/soul_hunt/edition.h"
#include "app/ui/panel.h"

class SoulDrawPage : public Panel {
public:
    Node init(const Value& args) override;
    void onOpen(const Value& args) override;
    void onClose(bool byDispose) override;

protected:
    static constexpr int kPaidTier = 4;            // the one that can be lit by payment

    SoulDrawPage(const SoulEdition& edition, std::string layout) : edition_(edition), layout_(std::move(layout)) {}

    virtual std::string priceText(double price, const char* color) const = 0;
    virtual void showItem(Node place, const std::string& itemId) const = 0;
    virtual void showLightingPrice() const = 0;
    virtual void payForLighting() { sendLighting(); }
    virtual void onTierLit() {}
    virtual void refreshActiveState() { requestState(); }

    void requestState() const;
    void sendLighting();
    int getDiamondCost() const;                    // of the next lighting, in what the edition pays it with

    struct Tier {
        bool isLit = false;
        double price = 0;
    };
    std::map<int, Tier> tiers_;                    // from 1; empty until the server has told
    const SoulEdition& edition_;

private:
    void takeState(const Value& state);
    void takeTiers(const Value& typeList);
    void showTier(int tier) const;
    void showCell(int position) const;
    void showCount() const;
    void bindDevourQuality();

    void touchTier(int tier, const Touch& touch);
    void try2SendChouJiang(int tier);
    void takeDraw(const Value& answer, int tier);
    void startAutoLH();
    void continueAuto();
    void stopAuto();
    void betweenDraws(std::function<void()> act);
    void runWaitingTap();
    void tapLighting();
    bool isPaidTierLit() const;                    // then the player is told

    void tapCell(int position);
    void sendAllTunShi();
    void devour(const std::vector<int>& positions, bool isOneKey);
    void sendAllGet(int position = -1);
    void takePickUp(const Value& kept);
    void flyToBag(int position, const std::string& itemId) const;
    Node flyingIcon(const std::string& itemId, Node from) const;

    Node tierNode(int tier) const { return widget.get("tier_" + std::to_string(tier)); }
    Node cellAt(int position) const;

    struct Drawn {
        std::string itemId;
        int serial;                                // tells it from a later one of the same kind at the same position
    };
    void put(int position, const std::string& itemId);

    std::string layout_;
    std::map<int, Drawn> grid_;                    // by position, from 0
    int lastSerial_ = 0;
    double drawCount_ = 0;
    bool isAutomatic_ = false;
    int nextStep_ = 0;                             // the timer of the automatic hunt
    bool isDrawing_ = false;                       // the request under way is a draw
    std::function<void()> waitingTap_;             // came meanwhile
};
