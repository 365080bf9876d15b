// Signing in, a row for each day. A day is to come (0), today's (1), signed (2), or missed (3) and then made up for the price in
// its "para", "x:price".
#pragma once
#include <string>

#include "app/AppUtil.h"
#include "app/panels/operator/operator_page.h"

class SignInPage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    static constexpr int kMissed = 3;

    // In a <SignInDay/>. A day to come shows the place's "txt_limit", or without one a grey button. "dot" follows a signing only.
    void showDay(Node place, const EventPageRow& day, TabDot dot);
    void onContent() override { date_ = today(); }

private:
    static std::string today() { return AppUtil::getDay(net().getServerTimeSecond()); }

    std::string date_;                             // on which the rows came
};

// All days side by side, each with its first prize.
class SignInGridPage : public SignInPage {
public:
    using SignInPage::SignInPage;

protected:
    void draw() override;
};
