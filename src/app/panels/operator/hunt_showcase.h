// The prizes of a limited treasure hunt, row 1's items, and the way there. Part 4 of "desc" is the kind of hunt.
#pragma once
#include "app/panels/operator/operator_page.h"

class HuntShowcasePage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    void build() override;
    void draw() override;
};
