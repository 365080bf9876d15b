// The four elements as the pages of the chapter choose them.
#pragma once
#include <functional>
#include <string>

#include "app/const/elements.h"
#include "engine/node.h"

namespace Elements {

std::string nameOf(int element);                   // "风"
int wantedBy(const Value& args);                   // {tab}; the first one for anything else

// Of <ElementButtons/>, anywhere in the page.
Node buttonOf(Node page, int element);
void bindButtons(Node page, const std::function<void(int element)>& chosen);
void showChosen(Node page, int element);

}  // namespace Elements
