// The ways themselves are walked by "./run --reach", which would take too long with the sanitizers.
#include "client_test.h"
#include "practice/reach/way_list.h"

TEST_F(ClientTest, EveryWindowHasAWayFromTheHudOrAReasonForNone) {
    for (bool pc : {false, true}) EXPECT_NO_THROW(Reach::readWays(pc)) << (pc ? "in PC client mode" : "on a phone");
}
