// Picks the piece for one place of a tier: {index = the place, max_level = its highest grade, b_type = the tier's gear}.
#include "app/myutil/costs.h"
#include "app/panels/transformation/tiers.h"
#include "app/ui/gear/wear_picker.h"
#include "app/ui/window.h"

class Panel_huashen_wear : public WearPicker {
public:
    Panel_huashen_wear() : WearPicker("uilayout/UI_huashen_wear.csb") {}

    void onUpdate(const Value& args) override {
        WearPicker::onUpdate(args);
        if (!args) return;
        MyUtil::loadTextureToVirutalSize(widget.get("img_title"), tier().title);
        // This uses the same test as the list itself, so the window does not stay open with
        // nothing to pick.
        if (bagHas([this](const Value&, const Value& row) { return isListed(row); })) return;
        net().showErrTxt(std::string("尚未获得可穿戴的") + tier().gear.family);
        close();
    }

private:
    // An absent or unknown b_type falls back to the avatar tier. The sample arguments below rely
    // on this, as they give only a place and a grade.
    const TransformationTier& tier() const {
        for (const TransformationTier* tier : kTransformationTiers)
            if (args_["b_type"] == tier->gear.b_type) return *tier;
        return kHuaShen;
    }

    // The place must match exactly, while the grade is an upper bound: max_level 3 lets in grades
    // 1 to 3 and leaves out 4.
    bool isListed(const Value& row) const override {
        return tier().takes(row) && row["place"] == args_["index"] && row["level"].i() <= args_["max_level"].i();
    }

    void wear(const Value& item) override { net().sendPbMsg(tier().gear.wearRequest, requestFor(item)); }

    // The tiers' wear requests differ in their fields, so the request id selects the layout. A
    // tier given a new request needs one of these layouts or a branch of its own, because the last
    // return takes whatever is left.
    Value requestFor(const Value& item) const {
        const int request = tier().gear.wearRequest;
        const int container = tier().gear.container;
        const Value from = item["currentIndexX"];
        const Value slot = item["currentIndexY"];
        const Value id = item["realId"];
        // Avatar and ring gear go here. The target is given as a place; in both tiers places start
        // at 0, so place and slot are the same number.
        if (request == C_2134_EquipPutOn || request == C_341_EquipPutOn)
            return {{"fromx", from}, {"fromy", slot}, {"tox", container}, {"toy", args_["index"]}, {"realid", id}};
        // The demon tier's message has no field for the container.
        if (request == C_2146_Int2StrMsg) return {{"intValue", from}, {"intValue2", slot}, {"strValue", id}};
        return {{"intValue", from}, {"intValue2", slot}, {"intValue3", container}, {"strValue", id}};
    }
};

static Value sample() { return {{"index", 3}, {"max_level", 3}}; }
PANEL(Panel_huashen_wear, .layerLv = 3, .shade = 1, .sample = sample);
