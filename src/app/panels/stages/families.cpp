// The five families of gear that have calamity stages.
#include "app/panels/stages/stage_page.h"
#include "app/ui/art/worded_art.h"
#include "core/format.h"

// Like the other families it only fills in the Family settings. It names no titles, so its places
// take their names from the default "equipRYLowTitle", beginning at entry 0.
class Panel_rongyu_zaibian : public StagePage {
public:
    Panel_rongyu_zaibian()
        : StagePage({
              .type = 1,
              .word = "化誉",
              .layout = "uilayout/UI_rongyu_zaibian.csb",
              .background = "imgbg/bg_ryzb.jpg",
              .help = "rongyu_zb",
          }) {}
};
PANEL(Panel_rongyu_zaibian);

// Three rings of five pieces each.
class Panel_shenjie_zaibian : public StagePage {
public:
    Panel_shenjie_zaibian()
        : StagePage({
              .type = 2,
              .word = "化戒",
              .layout = "uilayout/UI_zaibian_sj.csb",
              .background = "imgbg/bg_zaibian_sj.jpg",
              .help = "shenjie_zb",
              .titles = "equipRingTitle",
          }) {}

    Node init(const Value& args) override {
        StagePage::init(args);
        // The pieces are drawn once here, as a picture depends on the slot alone and not on its
        // stage.
        for (int slot = 0; slot < slotCount(); ++slot) showPiece(slotIcon(slot), slot);
        return widget;
    }

private:
    // Slots run ring by ring: 0 to 4 are the first, 5 to 9 the second, 10 to 14 the third.
    static constexpr int kPiecesOfARing = 5;
    static constexpr const char* kFrames[]{"img_jl_jz_mb.png", "img_jl_jz_fh.png", "img_jl_jz_fahu.png"};

    void showChosen(int slot, Node largeIcon) override {
        // The ring picks the frame: slot 7 gives 7 / 5 = 1, the second name. A slot of 15 or more
        // would read past the three frames.
        showArtOver(largeIcon.get("img_quality"), kFrames[slot / kPiecesOfARing]);
        showPiece(largeIcon, slot);
    }

    // Its name stands in for its picture.
    static void showPiece(Node icon, int slot) {
        // The picture is looked up by name before one is added, so that drawing the large icon for
        // slot after slot reuses a single node.
        Node picture = icon.child("img_lv");
        if (!picture) picture = icon.add(Image::create().setPosition(icon.width() / 2, icon.height() / 2), 0, "img_lv");
        showArtOver(picture, formatText("img_jl_type_%d.png", {slot}));
        // This must follow showArtOver(), since the text depends on whether the picture ended up
        // visible; one of the two is always shown.
        icon.get("text").setVisible(!picture.visible());
    }
};
PANEL(Panel_shenjie_zaibian);

class Panel_shengxiao_zaibian : public StagePage {
public:
    // The names begin at entry 1 of their text, so slot 0 is called by entry 1 and slot 4 by entry
    // 5.
    Panel_shengxiao_zaibian()
        : StagePage({
              .type = 3,
              .word = "化生",
              .layout = "uilayout/UI_zaibian_sx.csb",
              .background = "imgbg/bg_zaibian_sh.jpg",
              .help = "shengxiao_zb",
              .titles = "equip_guade_title",
              .firstTitle = 1,
          }) {}
};
PANEL(Panel_shengxiao_zaibian);

class Panel_feisheng_zaibian : public StagePage {
public:
    Panel_feisheng_zaibian()
        : StagePage({
              .type = 4,
              .word = "化身",
              .layout = "uilayout/UI_feisheng_zaibian.csb",
              .background = "imgbg/bg_zaibian_fs.jpg",
              .help = "feisheng_zb",
              .titles = "qianghuaFsTitle",
          }) {}
};
PANEL(Panel_feisheng_zaibian);

class Panel_tumo_zaibian : public StagePage {
public:
    // The names are a stretch within a longer text: slot 0 takes entry 19 and slot 3 entry 22.
    Panel_tumo_zaibian()
        : StagePage({
              .type = 5,
              .word = "化魔",
              .layout = "uilayout/UI_tumo_zaibian.csb",
              .background = "imgbg/bg_tmzb.jpg",
              .help = "tumo_zb",
              .titles = "equipTitle",
              .firstTitle = 19,
          }) {}
};
PANEL(Panel_tumo_zaibian);
