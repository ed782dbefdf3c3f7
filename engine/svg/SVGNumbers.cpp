/*
 * Reads numbers one after another from attribute text, moving the caller's view past what has been
 * read.
 */
#include "engine/svg/SVGNumbers.h"

#include "engine/text/Characters.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

bool takeSVGNumber(std::string_view& text, float& number) {
    while (!text.empty() && !isAsciiLetter(text.front())) {
        if (text.front() == ',' || text.front() == ' ') {
            text.remove_prefix(1);
            continue;
        }
        // At least one character goes each time, so text that is no number can't hold up the loop.
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        // One that is too large is passed over as a whole.
        text.remove_prefix(std::max<size_t>(static_cast<size_t>(end - text.data()), 1));
        // "-inf" doesn't begin with a letter and parses, but is no usable number.
        if (error == std::errc{} && std::isfinite(number)) return true;
    }
    return false;
}

// Ends at the first letter: "1 2 x 3" gives 1 and 2.
std::vector<float> readSVGNumbers(std::string_view text) {
    std::vector<float> numbers;
    for (float number = 0; takeSVGNumber(text, number);)
        numbers.push_back(number);
    return numbers;
}

}
