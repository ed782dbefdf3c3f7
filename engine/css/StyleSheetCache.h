#pragma once

#include "engine/css/CSSStyleSheet.h"

#include <cstddef>
#include <list>
#include <mutex>
#include <string>
#include <unordered_map>
#include <utility>

namespace engine {

// The parsed sheets of the open book, the ones used last. Readers of several threads share them.
class StyleSheetCache {
public:
    explicit StyleSheetCache(size_t capacity = 50) : capacity(capacity) {}

    // Null when there is none under the key.
    CSSStyleSheetPtr get(const std::string& key);
    // What is there under the key already stays; answers the sheet that counts.
    CSSStyleSheetPtr put(const std::string& key, CSSStyleSheetPtr sheet);
    void clear();

private:
    using Entries = std::list<std::pair<std::string, CSSStyleSheetPtr>>;

    CSSStyleSheetPtr find(const std::string& key);

    size_t capacity;
    std::mutex mutex;
    Entries entries; // used last first
    std::unordered_map<std::string, Entries::iterator> places;
};

}
