// The weekly window: the week's tasks, the day's goals and the calendar of activities.
#include "app/const/system_ids.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"

// Hosts three pages behind three buttons, each tied to a system id, and sends a request for a
// closed system to another tab.
class Panel_week_base : public TabHost {
public:
    Panel_week_base()
        : TabHost("UI_week_base.csb",
                  {
                      {"btn_1", "Panel_weekmustdo", {}, SystemId::kWeek},
                      {"btn_2", "Panel_meirimubiao", {}, SystemId::kDaily},
                      {"btn_3", "Panel_activity_home", {}, SystemId::kCalendar},
                  },
                  {.secondOpen = SecondOpen::Chooses}) {}

protected:
    Wish wishOf(const Value& args) const override {
        int tab = TabHost::wishOf(args).tab;
        // The count is tested first, so tabAt is not asked for a number past the last tab.
        if (tab <= tabCount() && FunManager::isOpenById(tabAt(tab).system)) return {tab};
        // A refused 1 becomes 2; a refused 2 or 3 becomes 1.
        return {tab == 1 ? 2 : 1};
    }
};
PANEL(Panel_week_base);

RED_DOTS({"weekTask", "Panel_week_base", "btn_1"},
         {"weekMubiao", "Panel_week_base", "btn_2"});
