/*
 * Checks the wording of durations and the date helpers, which compare by calendar day instead of
 * by hours passed.
 */
#include "app/ZQFramework/Category/NSDate/Compare.h"
#include "app/ZQFramework/Category/NSDate/Formatter.h"
#include "app/ZQFramework/Spare/NSDate/Formatter.h"

#include <gtest/gtest.h>

TEST(DateCategories, WriteDurationsInTheLargestUnit) {
    // The unit is chosen first, and the number is then rounded up: 90,000 ms are 1.5 minutes and
    // give 2分钟, 3,599,999 ms stay in minutes as 60分钟, and one millisecond over a day gives 2天.
    const std::pair<quint64, const char*> cases[] = {
        {59'999, "不足1分钟"}, {60'000, "1分钟"},      {90'000, "2分钟"},   {3'599'999, "60分钟"},
        {3'600'000, "1小时"},  {86'399'999, "24小时"}, {86'400'000, "1天"}, {86'400'001, "2天"}};
    for (const auto& [duration, text] : cases)
        EXPECT_EQ(NSDate::timeStringForDuration(duration), text);
}

TEST(DateCategories, GoByTheCalendar) {
    const QDateTime late(QDate(2017, 3, 5), QTime(23, 59));
    EXPECT_EQ(dateIngoredHMS(late), QDate(2017, 3, 5).startOfDay());
    EXPECT_EQ(dateIgnoredDays(late), QDate(2017, 3, 1).startOfDay());
    EXPECT_TRUE(NSDate::compareOneDay(late, dateIngoredHMS(late)) == 0);
    // One minute after 23:59 is already the next day, so the two compare as different days.
    EXPECT_TRUE(NSDate::compareOneDay(late, late.addSecs(60)) < 0);
    EXPECT_TRUE(isInPastIgnoredHMS(late));
    EXPECT_FALSE(isInPastIgnoredHMS(QDateTime::currentDateTime()));
    EXPECT_TRUE(NSDate::isExpired(QDateTime::currentMSecsSinceEpoch() - 1));
    // Ten seconds of slack keep a slow run from reaching the time before it is checked.
    EXPECT_FALSE(NSDate::isExpired(QDateTime::currentMSecsSinceEpoch() + 10'000));
}
