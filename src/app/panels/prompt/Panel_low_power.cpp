// Up to four ways to grow stronger, for who is too weak for the fight at hand.
#include "app/const/Const.h"
#include "app/myutil/commands.h"
#include "app/panels/prompt/low_hint.h"
#include "app/ui/widgets/Com_listView.h"

class Panel_low_power : public LowHint {
public:
    Panel_low_power() : LowHint("UI_low_power.csb", Const::TIPS_POWER_LOW) {}

    void onOpen(const Value& kinds) override {
        // With no kinds there is nothing to suggest, so the panel closes before the base class
        // gets to open it.
        if (!kinds) return close();
        Com_listView(widget.get("list"), kinds, {.spaceX = 30}, [](Node cell, const Value& kind) {
            const Way* way = wayOf(kind.i());
            // An unknown kind leaves its cell as the layout made it, with no picture loaded and no
            // click handler.
            if (!way) return;
            // The handler keeps a bare pointer, which stays valid because the table it points into
            // is static.
            cell.get<Button>("btn_way").load(way->image).onClick([way] { MyUtil::clickTaskAction(List{"open", way->panel, way->page}); });
        });
        LowHint::onOpen(kinds);
    }

private:
    struct Way { const char* image; const char* panel; Value page; };

    static const Way* wayOf(int kind) {            // kinds as PromptManager chooses them
        // The position in the table is the kind, counted from 1: kind 3 is the third row,
        // Panel_fumo_base at page 1. Inserting or moving a row changes the meaning of the kinds
        // after it, so new ones belong at the end.
        static const Way ways[]{
            {"btn_lp_1.png", "Panel_pet_base", 1},
            {"btn_lp_2.png", "Panel_role", {}},
            {"btn_lp_3.png", "Panel_fumo_base", 1},
            {"btn_lp_4.png", "Panel_czth", 2},
            {"btn_lp_5.png", "Panel_opensvr_base", "Panel_opensvr_shenli"},
            {"btn_lp_6.png", "Panel_czth", 4},
            {"btn_lp_6.png", "Panel_czth", 3},
            {"btn_lp_5.png", "Panel_czth", 6},
            {"btn_lp_9.png", "Panel_hd_yszs", {}},
            {"btn_lp_10.png", "Panel_fumo_base", 3},
            {"btn_lp_11.png", "Panel_hd_yszs", {}},
            {"btn_lp_12.png", "Panel_wing", 3},
            {"btn_lp_13.png", "Panel_casting_base", 7},
            {"btn_lp_14.png", "Panel_fumo_base", 4},
            {"btn_lp_15.png", "Panel_yuansu_base", 1}};
        // Kinds outside the table, such as 0 or 16, give null, which the caller must test for.
        return kind >= 1 && kind <= static_cast<int>(std::size(ways)) ? &ways[kind - 1] : nullptr;
    }
};

static Value sample() { return List{1, 3, 4, 5}; }
PANEL(Panel_low_power, .layerLv = 1, .align = LowHint::place(), .sample = sample);
