// Funnel statistics: how far new players get between starting the client and creating a role.
#pragma once
#include <string>

inline std::string netIp;                          // the public address, a blank while nobody has told it

namespace HttpManager {

void init();                                       // asks for the public address, once per process
void getNetIp();
void submitPoint(int step);                        // a SUBMIT_ constant; only the "morv" group reports
std::string formatSeconds2Date();                  // now

void submitGameActive();
void submitLoadsource();
void submitCallSDK();
void submitChooseSvr();
void submitCreateSvr();

}  // namespace HttpManager
