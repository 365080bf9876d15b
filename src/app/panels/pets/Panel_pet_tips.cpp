// The tip of an item that grants an illusion pet: {itemId, petId, actions}.
#include "app/manager/config/heros.h"
#include "app/manager/config/levels.h"
#include "app/panels/pets/pet_figure.h"
#include "app/ui/widgets/block_tip.h"
#include "app/ui/window.h"

// Builds the tip once from the row of the illusion pet: begin sets the name, each setter adds a
// block in the order shown, and finish closes the tip with the actions.
class Panel_pet_tips : public BlockTip {
public:
    Node init(const Value& args) override {
        pet_cfg_ = args["petId"] ? GameConfigManager::getHuanchong(args["petId"]) : Value();
        // Without a petId, or without a row for it, an empty node is returned before anything is
        // begun.
        if (!pet_cfg_) return {};
        begin(pet_cfg_["name"]);
        showPetFigure(stages(1)[0], pet_cfg_);
        setFashionDesc();
        setFashionAttr();
        setFashionLeftTime();
        return finish(args["actions"]);
    }

private:
    void setFashionDesc() { addBlock(LangConst("txt_pet_fashion_desc"), pet_cfg_["desc"].str()); }

    void setFashionAttr() {
        std::string lines;
        bool any = false;
        for (int position = 1; const Value& key : pet_cfg_["magicId"].items()) {
            // Keys and values are matched by position. The count moves on even where a value is
            // missing, so later pairs stay aligned.
            if (const Value values = pet_cfg_["magicPar"][position++]) {
                lines += GameConfigManager::getMagicNameById(key).str() + ":" + green(MyUtil::getMagicValueTxt(key, values));
                any = true;
            }
            lines += "<br/>";
        }
        // The breaks are added for keys without a value too, so the text may be non-empty with
        // nothing in it. Only the flag tells whether an attribute was written.
        if (any) addBlock(LangConst("txt_pet_fashion_attr"), lines);
    }

    void setFashionLeftTime() {
        addBlock(LangConst("txt_pet_fashion_time"), "时限：" + green(pet_cfg_["timedesc"] ? pet_cfg_["timedesc"].str() : "永久"));
    }

    Value pet_cfg_;
};
PANEL(Panel_pet_tips, .layerLv = 4, .shade = 1, .sample = [] { return Value{{"itemId", "I2903001"}, {"petId", 1001}}; });
