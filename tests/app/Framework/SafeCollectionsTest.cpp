#include "app/ZQFramework/Category/SafeCollections.h"

#include "tests/core/LogCapture.h"

#include <gtest/gtest.h>

TEST(SafeCollections, LeaveOutWhatIsMissing) {
    LogCapture log;
    const QList<QVariant> list = Safe::arrayWithObjects<QVariant>({"a", {}, "b", {}});
    EXPECT_EQ(list, (QVariantList{"a", "b"}));
    EXPECT_TRUE(log.has("1,2"));
    EXPECT_EQ(log.count(), 2); // one report, told twice

    const auto map = Safe::dictionaryWithObjects({{"one", 1}, {"two", {}}, {"three", 3}, {QString(), {}}});
    EXPECT_EQ(map, (QVariantMap{{"one", 1}, {"three", 3}}));
    EXPECT_TRUE(log.has("twonil") && log.has("nilnil"));
}

TEST(SafeCollections, StayAsTheyAreWhenMisused) {
    LogCapture log;
    QVariantList list{1, 2};
    EXPECT_EQ(Safe::objectAtIndex(list, 1), 2);
    Safe::insertObject<QVariant>(list, 2, 3);
    EXPECT_EQ(log.count(), 0);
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
    EXPECT_EQ(log.count(), 2 * 7);
}
