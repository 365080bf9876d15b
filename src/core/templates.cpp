// The test build leaves most files unoptimised, and each calls its own slow copy of these. The linker takes the first that it meets.
#if __has_feature(address_sanitizer)
#include <string>
#include <vector>

#include "core/value.h"

template class std::basic_string<char>;
template class std::basic_string_view<char>;
template class std::vector<std::string>;
template class std::vector<Value>;
#endif
