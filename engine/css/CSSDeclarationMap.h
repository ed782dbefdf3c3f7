#pragma once

#include "engine/css/CSSPropertyId.h"
#include "engine/css/CSSValues.h"

#include <initializer_list>
#include <memory>
#include <vector>

namespace engine {

// Property values in the order of their ids, each property once. Copies share the values.
class CSSDeclarationMap {
public:
    struct Entry {
        CSSPropertyId id;
        // Missing for what is inherited whatever weaker rules say, and for a list image that a later list
        // style took away.
        CSSPropertyValuePtr value;
        bool isImportant = false; // it counts more than any that isn't
    };

    bool empty() const { return entries.empty(); }
    size_t size() const { return entries.size(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    bool contains(CSSPropertyId id) const;
    // Null when the property isn't declared.
    const CSSPropertyValue* find(CSSPropertyId id) const;
    template <class T>
    const T* get(CSSPropertyId id) const {
        const CSSPropertyValue* value = find(id);
        return value ? std::get_if<T>(value) : nullptr;
    }

    void set(CSSPropertyId id, CSSPropertyValue value);
    // What is declared already stays.
    void add(CSSPropertyId id, CSSPropertyValuePtr value);
    void add(CSSPropertyId id, CSSPropertyValue value);
    void addMissing(const CSSDeclarationMap& other);
    // Lays the other declarations over these.
    void override(const CSSDeclarationMap& other);
    void markImportant();
    void dropClearedMarker(); // such an image
    void keepOnly(std::initializer_list<CSSPropertyId> ids);
    // What they say of a box with vertical lines, for the same box with horizontal ones: its sides turn with
    // the lines, and so do its sizes, unless it is a picture.
    void turnToHorizontalLines(bool isPicture);

private:
    std::vector<Entry>::const_iterator position(CSSPropertyId id) const;

    std::vector<Entry> entries;
};

using CSSDeclarationMapPtr = std::shared_ptr<const CSSDeclarationMap>;

}
