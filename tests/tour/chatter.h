// The messages that go to and fro by themselves, whatever window is open: the heartbeat and the player's steps.
#pragma once
#include "app/MsgProtocol.h"

inline bool isChatter(int id) { return id == C_6_IdMsg || id == C_154_MapMoveReq || id == C_156_MapStopReq; }
