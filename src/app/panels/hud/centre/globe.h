// The globe of health, which is split in two once the player has inner armour. The phone has it in the centre, the PC in
// the skill bar; both layouts hold a <Globe/>.
#pragma once
#include "app/panels/hud/centre/art.h"

class Globe {
public:
    // Follows the player's values as long as the layer lives. The offset is that of the armour's art.
    static void addTo(Node layer, Vec2 armourOffset) { layer.attach<Globe>(layer, armourOffset); }
    Globe(Node layer, Vec2 armourOffset);

private:
    enum class Side { Whole, Left, Right };
    struct Liquid {
        Node fill;                                 // as high as the liquid stands
        Node clip, wave;                           // the wave rides on the surface, cut off where the glass is
    };

    void initHpEffect();
    void createHpEffect(int wave);
    void createNeiJiaEffect();
    void pour(Liquid& liquid, Side side, Color color, std::string_view clipName, int wave);
    void setLevel(const Liquid& liquid, double percent) const;
    void setHpPercent(double percent) const { setLevel(top_hp_, percent); }
    void setNjPercent(double percent) const { setLevel(top_nj_, percent); }
    void handleHpMpChange() const;
    void handleNJChange();
    void showHpChangeAni(double gain);

    Node layer_, divider_;
    Vec2 armourOffset_;
    Liquid top_hp_, top_nj_;
    bool isNeijiaOpen_ = false;
    RisingNumber hp_change_;
};
