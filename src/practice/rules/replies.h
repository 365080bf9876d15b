// While one of these lives, it notes how the practice game replies to requests.
#pragma once
#include <vector>

namespace Practice {

class Replies {
public:
    Replies();
    ~Replies();
    Replies(const Replies&) = delete;
    Replies& operator=(const Replies&) = delete;

    struct Reply {
        int request, result;
    };
    std::vector<Reply> all;                        // the oldest first

    static void note(Reply reply);
};

}  // namespace Practice
