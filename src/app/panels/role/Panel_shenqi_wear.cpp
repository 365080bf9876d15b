// Picks the piece for one slot of an artefact: {weidu = its container, index = the slot, wear_level = {lowest, highest}}.
#include "app/myutil/costs.h"
#include "app/panels/role/artefact.h"
#include "app/ui/gear/wear_picker.h"
#include "app/ui/window.h"

class Panel_shenqi_wear : public WearPicker {
public:
    Panel_shenqi_wear() : WearPicker("UI_shenqi_wear.csb") {}

protected:
    // Pieces below the lowest level are left out, while those above the highest are listed but
    // fail isWearable(): for {16, 26}, level 12 is missing, 20 can be worn and 30 only seen. The
    // fit is judged by the table row, so the item is passed empty.
    bool isListed(const Value& row) const override {
        return alsoGoesInto(args_["weidu"].i())({}, row) && row["place"].i() == args_["index"].i() && !row["type3"] &&
               row["level"].i() >= args_["wear_level"][1].i();
    }

    bool isWearable(const Value& row) const override { return row["level"].i() <= args_["wear_level"][2].i(); }
    void wear(const Value& item) override { Artefact::inContainer(args_["weidu"]).wear(item); }
};

static Value sample() { return {{"weidu", ItemConst::donghuangIndex}, {"index", 1}, {"wear_level", List{16, 26}}}; }
PANEL(Panel_shenqi_wear, .layerLv = 3, .shade = 0, .noTop = true, .sample = sample);
