/*
 * Goes through every layout by name, first asking each for its faults and then laying it out in a
 * preview to catch constraints that contradict each other. A new layout is covered without any
 * change here.
 */
#include "platform/ui/NSLayoutConstraint.h"
#include "platform/ui/layoutfiles/LayoutFile.h"
#include "platform/ui/layoutfiles/LayoutPreview.h"

#include <gtest/gtest.h>

// Every file of resources/layouts, with all the application's classes at hand.

TEST(LayoutFiles, NameOnlyWhatThereIs) {
    for (const QString& name : LayoutFile::allNames()) {
        const QStringList faults = LayoutFile::named(name)->faults();
        EXPECT_TRUE(faults.isEmpty()) << faults.join('\n').toStdString();
    }
}

TEST(LayoutFiles, ContradictThemselvesNowhere) {
    QStringList conflicts;
    // The handler is shared and refers to the local list, so the earlier one is put back before
    // the list goes.
    const auto before = NSLayoutConstraint::setConflictHandler(
        [&](const NSLayoutConstraint& givenUp) { conflicts << givenUp.description(); });
    for (const QString& name : LayoutFile::allNames()) {
        const auto page = layoutPreview(name);
        // Conflicts are reported during layout, so it is forced before the list is looked at.
        page->view()->layoutIfNeeded();
        EXPECT_TRUE(conflicts.isEmpty()) << name.toStdString() << ": " << conflicts.join('\n').toStdString();
        // Emptied after each layout, or the next one would be blamed for the same conflicts.
        conflicts.clear();
    }
    NSLayoutConstraint::setConflictHandler(before);
}
