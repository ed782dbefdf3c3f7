#pragma once

#include "engine/text/Strings.h"

#include <cstdint>
#include <initializer_list>
#include <string_view>

// How the parsers of values look keywords up, in whatever case they are written.
namespace engine {

struct CSSKeyword {
    std::string_view word;
    int32_t code;
};

inline int32_t cssKeyword(std::string_view value, std::initializer_list<CSSKeyword> keywords,
                          int32_t otherwise = 0) {
    for (const CSSKeyword& keyword : keywords)
        if (equalsIgnoreCase(value, keyword.word)) return keyword.code;
    return otherwise;
}

// The first keyword that occurs anywhere in the value.
inline int32_t cssKeywordIn(std::string_view value, std::initializer_list<CSSKeyword> keywords) {
    for (const CSSKeyword& keyword : keywords)
        if (containsIgnoreCase(value, keyword.word)) return keyword.code;
    return 0;
}

// The number that a text begins with, kept in a range with which layouts can go on calculating.
float cssNumber(std::string_view text);

}
