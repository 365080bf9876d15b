// An OperatorHost whose tabs are pictures, which the server names. While the art is missing a tab bears the title of its page.
// Its layout is a <PictureTabHost/>.
#pragma once
#include "app/panels/operator/operator_host.h"

class PictureTabHost : public OperatorHost {
public:
    enum class Faces {
        Alike,
        GreyUnlessChosen,                          // the others show "gray_" and their name
    };
    PictureTabHost(OperatorHostOptions options, Faces faces) : OperatorHost(std::move(options)), faces_(faces) {}

private:
    void drawTab(Node cell, const ListTab& tab) override;

    const Faces faces_;
};
