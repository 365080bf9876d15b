// All that a window is written with, in one include. What there is, by what one wants to do:
//
//   fill a list or grid        Com_listView list(widget.get("list"), rows, {.spaceX = 4}, [](Node cell, const Value& row, int index) { ... });
//   a very long list           Com_TableView on a Table, Com_pageViewLarge on a Page
//   show an item               MyUtil::setItemInfo(widget.get("node_item"), {.id = row["item"], .count = 3});
//   several, as rewards        MyUtil::showItems(widget.get("list_reward"), row["rewardPar"]);      <Rewards/>
//   what a step costs          CostLine(widget.get("txt_cost")).show({.id = row["item"], .need = 5});   or .showPrice({300})      <CostLine/>
//   a goal to claim            ClaimRow(cell).show({.status = 1, .title = "...", .rewards = row["rewardPar"], .claim = ...});      <ClaimRow/> <ClaimCard/> <ClaimBox/>
//   goods of a shop            GoodsCell(cell).show({.id = row["item"], .price = {300}, .limit = GoodsCell::left(2), .buy = ...});  <GoodsCell/> <GoodsRow/>
//   how many                   count_ = CountPicker(widget.get("lay_count"), {.most = 20, .changed = [this](int count) { ... }});  <CountPicker/>
//   one of several values      dropDown(widget.get("img_filter"), {.choices = DropDown::numbered(labels), .chosen = 1, .picked = ...});  <DropDown/>
//   the tiers of a set         SetText in ui/widgets/set_text.h
//   show a skill               MyUtil::setSkillInfo(widget.get("node_skill"), 100001);
//   an NPC's ways to maps      NpcDialog in ui/maps/npc_dialog.h
//   pay or claim               ask(C_1176_NULL, {}, [this] { updateUI(); });                    // one at a time; its steps: ui/panel.h
//   a window of several pages  TabHost in ui/hosts/tab_host.h; with tabs from a list: ListTabHost in ui/hosts/list_tab_host.h
//   choose by tabs             Com_tab tab(widget.get("lay_tab"), [this](int index) { showKind(index); });
//   coloured text              UIRichText::create({.width = 300}, widget.get("txt_desc")).setString("<font color='#00FF00'>...</font>");
//   "3/5" in green or red      cost_ = MyUtil::setItemRicTxt(cost_, widget.get("txt_cost"), 3, {.num1 = have, .num2 = need});
//   an attribute               MyUtil::getMagicAttrTxt("hp_zl_a", 1200); in lines of the layout: MyUtil::showAttrs(widget.get("lay_now"), row["magicId"], row["magicPar"])
//   fill a text's blanks       MyUtil::richText(widget.get<Text>("txt_level"), level);          // the layout has "需要%s级"
//   count down                 MyUtil::showCountDown(widget.get("txt_time"), seconds, AppUtil::kClock, [this] { updateUI(); });
//   rest after a tap           MyUtil::pauseButton(button, 10, "整理(%s)");
//   the rules of the system    MyUtil::bindHelp(widget.get("btn_help"), "qianghua");
//   what needs a privilege     if (MyUtil::checkPrivilege(1, 5)) ...
//   close the gaps             Layout::arrange(widget.get("lay_cost"));                         // after hiding or filling some of it
//   roll or shorten a number   MyUtil::runNumber(text, from, to)        MyUtil::formatNum(123456789)
//   grey or switch off         MyUtil::setButtonEnable(widget.get("btn_up"), canUpgrade);          MyUtil::setGray(image, true)
//   pictures by name           MyUtil::loadTextureToVirutalSize(image, name), downAndLoadTexture for those with a "/"
//   an effect                  MyUtil::showBinEffect(409001, widget.get("btn_up"), {.loop = 1});
//   the player's figure        PlayerFigure(widget.get("node_effect")).showOwn();   another's: .show(Look::ofPlayer(record))
//   a bar or a cool-down       Com_progressBar(widget.get("bar_exp")).setAmount(exp, need);      <AmountBar/>
//   0.29 as "29%"              MyUtil::percentText(row["rate"])
//   copy a text                MyUtil::copyText(text);          several lines to type: <Edit multiline="yes" h="120"/>
//   a small box over it        Node box = popUp(widget, "UI_x_suit.csb");
//   ask for a text or number   Com_inputPanel({.placeHolder = "请输入数量", .inputMode = true, .callback = [this](const std::string& text) { ... }});
//   a prize wheel              WheelControl, and WheelNumControl for rolling digits
//   a check box for a setting  MyUtil::createCheckBox(widget.get<CheckBox>("check"), "skipXunBao");
//   a tip while pressed        MyUtil::regisTouchTipsListener(node, {{"title", "战力"}, {"desc", "..."}});
//   things that fly            myutil/flights.h
//
// The whole shapes that several systems share are listed in README.md beside this file.
#pragma once
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/boxes.h"
#include "app/myutil/clicks.h"
#include "app/myutil/effects.h"
#include "app/myutil/figures.h"
#include "app/myutil/gray.h"
#include "app/myutil/items.h"
#include "app/myutil/labels.h"
#include "app/myutil/numbers.h"
#include "app/myutil/place.h"
#include "app/myutil/recharge.h"
#include "app/myutil/rich_texts.h"
#include "app/myutil/texts.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/ui/panel.h"
#include "app/ui/players/player_figure.h"
#include "app/ui/widgets/Com_inputPanel.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/ui/widgets/Com_progressBar.h"
#include "app/ui/widgets/Com_prompt.h"
#include "app/ui/widgets/Com_tab.h"
#include "app/ui/widgets/claim_row.h"
#include "app/ui/widgets/cost_line.h"
#include "app/ui/widgets/count_picker.h"
#include "app/ui/widgets/drop_down.h"
#include "app/ui/widgets/goods_cell.h"
#include "app/ui/widgets/set_text.h"
#include "engine/layout.h"
