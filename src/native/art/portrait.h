#pragma once
#include <string_view>

// Unless there is such a file, the picture is from now on the painted head of a character of that job, in a round frame.
void paintPortrait(std::string_view picture, int job);
