/*
 * Keeps a text as one string beside a list of runs that say which attributes hold where. Attribute
 * edits all go through change(), which cuts runs at the range's borders, edits those inside and
 * joins equal neighbours again. Text edits all end in the attributed replaceCharacters(), which
 * builds a new value from what stands before, the new part and what stands after.
 */
#include "platform/ui/NSAttributedString.h"

NSAttributedString::NSAttributedString(const QString& text, const QVariantMap& attributes) : text(text) {
    // Empty text gets no run, so attributes given with it are lost.
    if (!text.isEmpty()) stretches.append({{0, text.size()}, attributes});
}

QVariantMap NSAttributedString::attributesAtIndex(qsizetype index, NSRange* effectiveRange) const {
    for (const Run& run : stretches) {
        if (!run.range.contains(index)) continue;
        if (effectiveRange) *effectiveRange = run.range;
        return run.attributes;
    }
    // Reached for empty text or an index outside it.
    if (effectiveRange) *effectiveRange = {NSRange::NotFound, 0};
    return {};
}

QVariant NSAttributedString::attribute(const QString& name, qsizetype index, NSRange* effectiveRange) const {
    return attributesAtIndex(index, effectiveRange).value(name);
}

NSAttributedString NSAttributedString::attributedSubstring(NSRange range) const {
    NSAttributedString part(text.mid(range.location, range.length));
    // The constructor has laid one bare run over the whole part; the clipped runs take its place.
    part.stretches.clear();
    for (const Run& run : stretches) {
        // Each run is cut to the range and then counted from the part's start. With runs {0,3} and
        // {3,4}, the range {2,3} gives {0,1} and {1,2}.
        const qsizetype start = qMax(run.range.location, range.location);
        const qsizetype end = qMin(run.range.end(), range.end());
        if (start < end) part.stretches.append({{start - range.location, end - start}, run.attributes});
    }
    return part;
}

void NSAttributedString::addAttribute(const QString& name, const QVariant& value, NSRange range) {
    change(range, [&](QVariantMap& attributes) { attributes[name] = value; });
}

void NSAttributedString::addAttributes(const QVariantMap& added, NSRange range) {
    // Values under names already present are overwritten; other attributes of the run stay.
    change(range, [&](QVariantMap& attributes) { attributes.insert(added); });
}

void NSAttributedString::setAttributes(const QVariantMap& chosen, NSRange range) {
    change(range, [&](QVariantMap& attributes) { attributes = chosen; });
}

void NSAttributedString::removeAttribute(const QString& name, NSRange range) {
    change(range, [&](QVariantMap& attributes) { attributes.remove(name); });
}

void NSAttributedString::append(const NSAttributedString& other) { insert(other, length()); }

void NSAttributedString::insert(const NSAttributedString& other, qsizetype index) {
    replaceCharacters({index, 0}, other);
}

void NSAttributedString::deleteCharacters(NSRange range) { replaceCharacters(range, NSAttributedString()); }

void NSAttributedString::replaceCharacters(NSRange range, const QString& string) {
    // An insertion has no replaced character, so it takes after the one before it: at 5 it reads
    // index 4, at 0 it reads index 0. In an empty text it finds no attributes.
    const qsizetype source = range.length > 0 ? range.location : qMax<qsizetype>(0, range.location - 1);
    replaceCharacters(range, NSAttributedString(string, attributesAtIndex(source)));
}

void NSAttributedString::replaceCharacters(NSRange range, const NSAttributedString& other) {
    // Everything is gathered in separate values and assigned to this object last, so other may be
    // this very object, as when a text is appended to itself.
    const NSAttributedString after = attributedSubstring({range.end(), length() - range.end()});
    NSAttributedString result = attributedSubstring({0, range.location});
    for (const NSAttributedString* part : {&other, &after}) {
        for (Run run : part->stretches) {
            // The part's runs must be shifted before its text is added, while the size still
            // equals the part's start. With 4 characters kept and 2 inserted, the new runs move by
            // 4 and the tail's by 6.
            run.range.location += result.text.size();
            result.stretches.append(run);
        }
        result.text += part->text;
    }
    result.joinEqualRuns();
    *this = result;
}

void NSAttributedString::change(NSRange range, const std::function<void(QVariantMap&)>& edit) {
    // After both cuts no run straddles a border. For {2,3} in a single run {0,10} they leave
    // {0,2}, {2,3} and {5,5}, and just the middle one is edited. An empty range matches no run,
    // and joining undoes its cut.
    splitAt(range.location);
    splitAt(range.end());
    for (Run& run : stretches) {
        if (run.range.location >= range.location && run.range.end() <= range.end()) edit(run.attributes);
    }
    joinEqualRuns();
}

void NSAttributedString::splitAt(qsizetype index) {
    for (qsizetype i = 0; i < stretches.size(); i++) {
        const NSRange range = stretches[i].range;
        // An index on a run's border needs no cut, which also keeps empty runs from arising.
        if (index <= range.location || index >= range.end()) continue;
        stretches.insert(i + 1, {{index, range.end() - index}, stretches[i].attributes});
        stretches[i].range.length = index - range.location;
        return;
    }
}

void NSAttributedString::joinEqualRuns() {
    QList<Run> joined;
    for (const Run& run : std::as_const(stretches)) {
        // Adding up lengths is enough because runs follow each other without gaps.
        if (!joined.isEmpty() && joined.last().attributes == run.attributes)
            joined.last().range.length += run.range.length;
        else
            joined.append(run);
    }
    stretches = joined;
}
