/*
 * Gives tags with the same name and attributes one shared record. All the strings are joined into
 * a key, and a record is built only when its key is new. The key's buffer is kept between calls,
 * so calls on one pool must not overlap.
 */
#include "engine/readers/AttributePool.h"

#include <algorithm>

namespace engine {

namespace {

SharedAttributes makeRecord(const char** attributes, std::string_view tagName) {
    auto record = std::make_shared<TagAttributes>();
    record->tagName = tagName;
    auto name = &std::pair<std::string, std::string>::first;
    record->all.reserve(4); // most have fewer
    for (; attributes[0]; attributes += 2)
        record->all.emplace_back(attributes[0], attributes[1] ? attributes[1] : "");
    // The sort has to be stable: equal names stay in written order, and unique then keeps the
    // first of them.
    std::ranges::stable_sort(record->all, {}, name);
    auto repeated = std::unique(record->all.begin(), record->all.end(),
                                [](const auto& a, const auto& b) { return a.first == b.first; });
    record->all.erase(repeated, record->all.end());

    auto valueOf = [&record](std::string_view wanted) {
        const std::string* value = record->find(wanted);
        return value ? *value : std::string();
    };
    // These lookups search by halves, so they come after the sorting.
    record->className = valueOf("class");
    record->style = valueOf("style");
    record->id = valueOf("id");
    return record;
}

}

SharedAttributes AttributePool::get(const char** attributes, std::string_view tagName) {
    // The null character after each string keeps "ab", "c" apart from "a", "bc".
    key.assign(tagName).push_back('\0');
    for (const char** text = attributes; *text; ++text)
        key.append(*text).push_back('\0');
    // A new key gets a null pointer here, which the next line fills through the reference.
    SharedAttributes& record = records[key];
    if (!record) record = makeRecord(attributes, tagName);
    return record;
}

}
