// Pictures and effects that the package leaves out come from the operator's server when they are first needed.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace CCDownManager {

// Where the files lie, such as "https://host/res/". Empty: nothing can be fetched, requests wait.
void setAddress(std::string_view baseUrl);
bool canFetch();
void reset();                                      // forgets the address, and all that was asked for

enum { kUnknown, kWaiting, kLoading, kFailed, kComplete };
int getDownLoadState(std::string_view path);       // 4 or more: the file is on the device

// The callback gets the same path once the file is there, always later. A file that does not come calls nothing;
// asking again tries again.
void requestAddWithCallBack(std::string_view path, bool complete, std::function<void(const std::string& path)> done);
void requestAdd(std::string_view path);

}  // namespace CCDownManager
