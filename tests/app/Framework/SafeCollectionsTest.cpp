/*
 * Checks list and map helpers that pass over missing values and places out of range. A misuse
 * leaves the collection as it was and is reported in the log.
 */
#include "app/ZQFramework/Category/SafeCollections.h"
#include "app/ZQFramework/Spare/SafeCollections.h"

#include "tests/app/support/Logged.h"

#include <gtest/gtest.h>

TEST(SafeCollections, LeaveOutWhatIsMissing) {
    const QList<QVariant> list = Safe::arrayWithObjects<QVariant>({"a", {}, "b", {}});
    EXPECT_EQ(list, (QVariantList{"a", "b"}));
    // The gaps are at 0-based places 1 and 3; with the first left out, the second is told as place
    // 2.
    EXPECT_TRUE(logged("1,2"));
    EXPECT_EQ(timesLogged(""), 2); // one report, told twice

    const auto map = Safe::dictionaryWithObjects({{"one", 1}, {"two", {}}, {"three", 3}, {QString(), {}}});
    EXPECT_EQ(map, (QVariantMap{{"one", 1}, {"three", 3}}));
    // A report joins key and value, with "nil" for whichever is missing.
    EXPECT_TRUE(logged("twonil") && logged("nilnil"));
}

TEST(SafeCollections, StayAsTheyAreWhenMisused) {
    QVariantList list{1, 2};
    EXPECT_EQ(Safe::objectAtIndex(list, 1), 2);
    // Place 2 is the end of a list of two, so this appends and is no misuse.
    Safe::insertObject<QVariant>(list, 2, 3);
    EXPECT_EQ(timesLogged(""), 0);
    EXPECT_FALSE(Safe::objectAtIndex(list, 3).isValid());
    EXPECT_FALSE(Safe::objectAtIndex(list, -1).isValid());
    Safe::insertObject<QVariant>(list, 4, 5);
    Safe::addObject<QVariant>(list, {});
    Safe::replaceObjectAtIndex<QVariant>(list, 3, 4);
    Safe::replaceObjectAtIndex<QVariant>(list, 0, {});
    QVariantMap map;
    Safe::setObject(map, 1, QString());
    EXPECT_EQ(list, (QVariantList{1, 2, 3}));
    EXPECT_TRUE(map.isEmpty());
    // Seven misuses: two reads, one insertion, one addition, two replacements and one null key,
    // each logged twice.
    EXPECT_EQ(timesLogged(""), 2 * 7);
}
