#pragma once

namespace engine {

// What shows of a picture that goes on over pages, in shares of its height.
struct PicturePart {
    float above = 0; // where it begins
    float until = 1;

    bool isWhole() const { return above <= 0 && until >= 1; }
};

}
