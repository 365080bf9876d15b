#pragma once
#include "engine/node.h"

// The painted view behind the login, with drifting mist, cranes and rising lanterns. It has the size of the painting.
Node createVista();
