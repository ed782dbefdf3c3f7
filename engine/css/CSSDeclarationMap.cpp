/*
 * Keeps declarations in one vector sorted by property id, with one entry for an id, so that
 * finding is a binary search and two maps merge in one pass. Whatever inserts or changes ids must
 * keep that order. Values are held by shared pointers, so entries copied between maps share them.
 * A value may be null: contains then still answers true, while find gives nullptr. When two maps
 * meet, importance is weighed before the order of precedence.
 */
#include "engine/css/CSSDeclarationMap.h"

#include "engine/css/CSSSideIds.h"

#include <algorithm>

namespace engine {

namespace {

// The start of the lines, which is the top of vertical ones, becomes the left side, and so on around.
CSSPropertyId turned(CSSPropertyId id) {
    // Three steps on among four sides is one step back: index 0 becomes 3, and 1 becomes 0.
    for (const SideIds& ids :
         {offsetIds, marginIds, paddingIds, borderWidthIds, borderStyleIds, borderColorIds, radiusIds})
        for (size_t side = 0; side < ids.size(); ++side)
            if (ids[side] == id) return ids[(side + 3) % ids.size()];
    return id;
}

CSSPropertyId otherSize(CSSPropertyId id) {
    using enum CSSPropertyId;
    return id == Width       ? Height
           : id == Height    ? Width
           : id == MaxWidth  ? MaxHeight
           : id == MaxHeight ? MaxWidth
                             : id;
}

bool comesBefore(const CSSDeclarationMap::Entry& entry, CSSPropertyId id) { return entry.id < id; }

}

std::vector<CSSDeclarationMap::Entry>::const_iterator CSSDeclarationMap::position(CSSPropertyId id) const {
    return std::lower_bound(entries.begin(), entries.end(), id, comesBefore);
}

bool CSSDeclarationMap::contains(CSSPropertyId id) const {
    const auto found = position(id);
    return found != entries.end() && found->id == id;
}

const CSSPropertyValue* CSSDeclarationMap::find(CSSPropertyId id) const {
    const auto found = position(id);
    return found != entries.end() && found->id == id ? found->value.get() : nullptr;
}

void CSSDeclarationMap::set(CSSPropertyId id, CSSPropertyValue value) {
    auto shared = std::make_shared<const CSSPropertyValue>(std::move(value));
    // position gives a constant iterator; the distance makes one through which the entry can be
    // changed.
    const auto place = entries.begin() + (position(id) - entries.cbegin());
    // Replacing a value leaves the entry's importance as it was.
    if (place != entries.end() && place->id == id)
        place->value = std::move(shared);
    else
        entries.insert(place, {id, std::move(shared)});
}

void CSSDeclarationMap::add(CSSPropertyId id, CSSPropertyValuePtr value) {
    const auto place = position(id);
    // The earlier declaration wins, even when its value is null.
    if (place == entries.end() || place->id != id) entries.insert(place, {id, std::move(value)});
}

void CSSDeclarationMap::add(CSSPropertyId id, CSSPropertyValue value) {
    if (!contains(id)) set(id, std::move(value));
}

void CSSDeclarationMap::addMissing(const CSSDeclarationMap& other) {
    if (entries.empty()) {
        entries = other.entries;
        return;
    }
    std::vector<Entry> merged;
    merged.reserve(entries.size() + other.entries.size());
    // Of two entries with the same id, set_union takes the one of the first range, so the own
    // declarations win. Both ranges must be sorted.
    std::set_union(entries.begin(), entries.end(), other.entries.begin(), other.entries.end(),
                   std::back_inserter(merged), [](const Entry& a, const Entry& b) { return a.id < b.id; });
    entries = std::move(merged);
    // The merge didn't look at importance, so important entries of the other map now replace own
    // ones that aren't. Their ids are all present after the merge, so position finds them.
    for (const Entry& entry : other.entries) {
        if (!entry.isImportant) continue;
        Entry& own = entries[static_cast<size_t>(position(entry.id) - entries.begin())];
        if (!own.isImportant) own = entry;
    }
}

void CSSDeclarationMap::override(const CSSDeclarationMap& other) {
    for (const Entry& entry : other.entries) {
        const auto place = entries.begin() + (position(entry.id) - entries.cbegin());
        const bool isDeclared = place != entries.end() && place->id == entry.id;
        // The other map wins unless only the own entry is important. A null value may replace a
        // declared one but isn't inserted as a new entry.
        if (isDeclared && (entry.isImportant || !place->isImportant))
            *place = entry;
        else if (!isDeclared && entry.value)
            entries.insert(place, entry);
    }
}

void CSSDeclarationMap::markImportant() {
    for (Entry& entry : entries)
        entry.isImportant = true;
}

void CSSDeclarationMap::keepOnly(std::initializer_list<CSSPropertyId> ids) {
    std::erase_if(entries, [&](const Entry& entry) { return std::ranges::find(ids, entry.id) == ids.end(); });
}

void CSSDeclarationMap::turnToHorizontalLines(bool isPicture) {
    // A picture's width and height aren't exchanged; its margins, borders and other sides are
    // turned all the same.
    for (Entry& entry : entries)
        entry.id = turned(isPicture ? entry.id : otherSize(entry.id));
    // The new ids break the order that position needs.
    std::ranges::sort(entries, {}, &Entry::id);
}

void CSSDeclarationMap::dropClearedMarker() {
    // Afterwards contains answers false for it too, so add can declare the property again.
    std::erase_if(entries, [](const Entry& entry) {
        return entry.id == CSSPropertyId::ListStyleImage && !entry.value;
    });
}

}
