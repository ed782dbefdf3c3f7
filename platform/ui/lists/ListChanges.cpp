/*
 * Checks that a set of announced changes leads from the old row counts to the new, and maps old
 * places to new ones. arrange lays the old sections around the inserted ones, then collects the
 * rows that leave and arrive in each. newPath, newSection and isFresh read what it stored, so it
 * must have succeeded first.
 */
#include "platform/ui/lists/ListChanges.h"

#include <algorithm>

bool ListChanges::isEmpty() const {
    return deleted.isEmpty() && inserted.isEmpty() && reloaded.isEmpty() && moved.isEmpty() &&
           deletedSections.isEmpty() && insertedSections.isEmpty() && reloadedSections.isEmpty();
}

bool ListChanges::arrange(const QList<int>& before, const QList<int>& after, QString& fault) {
    sections.clear();
    changed.clear();
    QHash<int, int> oldSections; // by the new place
    int next = 0;
    for (int old = 0; old < before.size(); ++old) {
        // Inserted sections hold their new places and the old ones fill the gaps. With three
        // sections, deleting 0 and inserting 0 gives -1, 1, 2.
        while (insertedSections.contains(next))
            ++next;
        const bool stays = !deletedSections.contains(old);
        sections.append(stays ? next : -1);
        if (stays) oldSections.insert(next++, old);
    }
    while (insertedSections.contains(next))
        ++next;
    if (next != after.size()) {
        fault = QString("%1 sections are expected after the changes, but there are %2")
                    .arg(next)
                    .arg(after.size());
        return false;
    }

    const auto leave = [this](const NSIndexPath& path) { changed[path.section].gone.append(path.row); };
    const auto arrive = [&](const NSIndexPath& path) {
        // Rows that arrive in an inserted section are not counted, as there is no old count to
        // compare.
        if (oldSections.contains(path.section)) changed[oldSections[path.section]].taken.append(path.row);
    };
    std::for_each(deleted.begin(), deleted.end(), leave);
    std::for_each(inserted.begin(), inserted.end(), arrive);
    for (auto move = moved.begin(); move != moved.end(); ++move) {
        // A move counts as leaving one place and arriving at another, which keeps the sums right
        // across sections too.
        leave(move.key());
        arrive(move.value());
    }
    for (Section& section : changed) {
        // The sets have no order, but newPath searches gone by halves and walks taken upwards.
        std::sort(section.gone.begin(), section.gone.end());
        std::sort(section.taken.begin(), section.taken.end());
    }
    for (int old = 0; old < before.size(); ++old) {
        // A reloaded section may change its number of rows freely.
        if (sections[old] < 0 || reloadedSections.contains(old)) continue;
        const Section& section = changed.value(old);
        const int expected = before[old] - section.gone.size() + section.taken.size();
        const int found = after[sections[old]];
        if (expected == found) continue;
        fault = QString("Section %1 should have %2 rows after the changes, but has %3")
                    .arg(sections[old])
                    .arg(expected)
                    .arg(found);
        return false;
    }
    freshRows = inserted;
    for (const NSIndexPath& path : reloaded)
        freshRows.insert(newPath(path));
    freshSections = insertedSections;
    for (int section : reloadedSections)
        freshSections.insert(newSection(section));
    return true;
}

NSIndexPath ListChanges::newPath(const NSIndexPath& old) const {
    // Asked before the section, since a row can move out of a section that is deleted.
    if (moved.contains(old)) return moved[old];
    const int section = newSection(old.section);
    if (section < 0 || deleted.contains(old)) return {};
    const auto change = changed.constFind(old.section);
    if (change == changed.constEnd()) return {section, old.row};

    const QList<int>& gone = change->gone;
    // Row 5 with 1 and 3 gone becomes 3; with 0 and 4 taken it is then pushed to 4 and on to 5.
    int row = old.row - int(std::lower_bound(gone.begin(), gone.end(), old.row) - gone.begin());
    for (int taken : change->taken) {
        if (taken > row) break;
        ++row;
    }
    return {section, row};
}
