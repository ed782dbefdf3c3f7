#pragma once

#include "platform/ui/NSIndexPath.h"

#include <QHash>
#include <QSet>
#include <QString>

// The changes that a list announces together, and where each of its rows goes by them. What is removed,
// loaded anew or moved away goes by its place before; what is inserted by its place after all of them.
class ListChanges {
public:
    using Rows = QSet<NSIndexPath>;
    using Sections = QSet<int>;

    Rows deleted, inserted, reloaded;
    QHash<NSIndexPath, NSIndexPath> moved;
    Sections deletedSections, insertedSections, reloadedSections;

    bool isEmpty() const;
    // Takes the numbers of rows of all sections before and after. False, with the reason, when the changes do
    // not lead from the one to the other.
    bool arrange(const QList<int>& before, const QList<int>& after, QString& fault);

    int newSection(int old) const { return sections.value(old, -1); }
    NSIndexPath newPath(const NSIndexPath& old) const; // none for what is gone; also of a row loaded anew
    bool isReloaded(const NSIndexPath& old) const {
        return reloaded.contains(old) || reloadedSections.contains(old.section);
    }
    bool isFresh(const NSIndexPath& path) const { // by its new path: was not there before, or is loaded anew
        return freshRows.contains(path) || freshSections.contains(path.section);
    }

private:
    struct Section {
        QList<int> gone;  // rows before, in order
        QList<int> taken; // rows after that were not there before, in order
    };

    QList<int> sections;         // the new place of each old one, or -1
    QHash<int, Section> changed; // by the old place
    Rows freshRows;
    Sections freshSections;
};
