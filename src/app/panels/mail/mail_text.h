// What a mail says. Its title may be a key of LangConst; its body is literal, or "key,0#value,1#value" for a template there.
#pragma once
#include <string>

#include "core/value.h"

namespace MailText {

std::string title(const Value& keyOrTitle);
std::string titleOfOpened(const Value& mail);
std::string body(const Value& mail);               // markup
std::string underlined(const std::string& body);   // the first such words, as plain text: a code to copy
std::string expiry(const Value& mail);             // of its attachments

}  // namespace MailText
