/*
 * Draws a tab cell in two layers: wordsOf() finds the text, and drawTab() puts the picture over
 * it, grey or not by whether the tab is the shown one.
 */
#include "app/panels/operator/picture_tab_host.h"

#include "app/panels/operator/operator_page.h"
#include "app/ui/art/worded_art.h"

static std::string wordsOf(const ListTab& tab) {
    if (!namesPicture(tab.title)) return tab.title;
    // The page is created only to read its title; a tab whose page can't be made, or is no
    // OperatorPage, gets the fixed words.
    const auto page = std::dynamic_pointer_cast<OperatorPage>(Panels::create(tab.page));
    return page ? page->title() : "敬请期待";
}

void PictureTabHost::drawTab(Node cell, const ListTab& tab) {
    const bool isChosen = shownTab() && tabAt(shownTab()).id == tab.id;
    const bool isGrey = faces_ == Faces::GreyUnlessChosen && !isChosen;
    cell.get<Text>("title").set(wordsOf(tab));
    showArtOver(cell.get("img_title"), isGrey ? "gray_" + tab.title : tab.title);
}
