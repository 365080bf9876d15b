// What a character's job, 0 to 2, says of who has it.
#pragma once

constexpr bool isWomansJob(int job) { return job == 2; }       // the other two are men's
