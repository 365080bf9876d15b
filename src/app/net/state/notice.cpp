#include "app/net/NetClient.h"

void NoticeState::showErrorByCode(int, const Value&) {}
