/*
 * Keeps a bounded number of parsed sheets under their keys, in a list ordered by last use and a
 * map pointing into it, both guarded by one mutex.
 */
#include "engine/css/StyleSheetCache.h"

namespace engine {

CSSStyleSheetPtr StyleSheetCache::find(const std::string& key) {
    auto place = places.find(key);
    if (place == places.end()) return nullptr;
    // Splicing moves the node without invalidating iterators, so the one stored in places stays
    // right.
    entries.splice(entries.begin(), entries, place->second);
    return place->second->second;
}

CSSStyleSheetPtr StyleSheetCache::get(const std::string& key) {
    std::lock_guard lock(mutex);
    return find(key);
}

CSSStyleSheetPtr StyleSheetCache::put(const std::string& key, CSSStyleSheetPtr sheet) {
    std::lock_guard lock(mutex);
    if (CSSStyleSheetPtr present = find(key)) return present;
    entries.emplace_front(key, std::move(sheet));
    places[key] = entries.begin();
    if (entries.size() > capacity) {
        places.erase(entries.back().first);
        entries.pop_back();
    }
    return entries.front().second;
}

void StyleSheetCache::clear() {
    std::lock_guard lock(mutex);
    places.clear();
    entries.clear();
}

}
