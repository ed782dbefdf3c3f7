/*
 * Checks the patterns for dates and numbers against tables. Each row for dates goes both ways: one
 * afternoon is written by the pattern, then the text is read back. A fixed zone, eight hours ahead
 * of UTC, keeps these rows the same on every machine.
 */
#include "platform/core/DateFormat.h"
#include "platform/core/NumberFormat.h"

#include <gtest/gtest.h>

namespace {
const QTimeZone china(8 * 3600);
const QDateTime afternoon(QDate(2016, 3, 5), QTime(15, 4, 9, 70), china);
}

TEST(DateFormat, WritesAndReadsPatterns) {
    // What the pattern leaves out is lost on the way back: without a time it is midnight, without
    // a day the first, and without any date 1 January 2000. Only SSS keeps the 70 milliseconds.
    // Two quotes inside quoted text stand for one.
    struct {
        const char *pattern, *text;
        QDateTime read;
    } cases[] = {
        {"yyyy-MM-dd HH:mm:ss", "2016-03-05 15:04:09", {{2016, 3, 5}, {15, 4, 9}, china}},
        {"yyyyMMddHHmmssSSS", "20160305150409070", afternoon},
        {"yyyy-M-d", "2016-3-5", {{2016, 3, 5}, {0, 0}, china}},
        {"yyyy年M月d日 HH:mm分", "2016年3月5日 15:04分", {{2016, 3, 5}, {15, 4}, china}},
        {"yyyy-MM", "2016-03", {{2016, 3, 1}, {0, 0}, china}},
        {"yyyy-MM-dd'T'HH:mm:ssZZZ", "2016-03-05T15:04:09+0800", {{2016, 3, 5}, {15, 4, 9}, china}},
        {"yy/MM/dd ah:mm", "16/03/05 下午3:04", {{2016, 3, 5}, {15, 4}, china}},
        {"yyyy.MM.dd EEEE", "2016.03.05 星期六", {{2016, 3, 5}, {0, 0}, china}},
        {"HH 'o''clock'", "15 o'clock", {{2000, 1, 1}, {15, 0}, china}},
    };
    for (const auto& [pattern, text, read] : cases) {
        EXPECT_EQ(DateFormat::text(afternoon, pattern, china), text);
        EXPECT_EQ(DateFormat::date(text, pattern, china), read) << pattern;
    }
}

TEST(DateFormat, RefusesTextThatDoesNotMatch) {
    // The whole text must match, and a day or month out of range is refused instead of rolling
    // over: 30 February does not become 1 March.
    for (const char* text : {"", "2016-03", "2016-03-05x", "2016-13-05", "2016/03/05", "2016-02-30"})
        EXPECT_FALSE(DateFormat::date(text, "yyyy-MM-dd").isValid()) << text;
    // Reading is lenient about leading zeros: one digit is enough for MM and dd.
    EXPECT_EQ(DateFormat::date("2016-3-5", "yyyy-MM-dd").date(), QDate(2016, 3, 5));
}

TEST(DateFormat, NamesTheDaysAroundToday) {
    const QDateTime now = QDateTime::currentDateTime();
    using DateFormat::Parts;
    EXPECT_EQ(DateFormat::mediumText(afternoon, Parts::DateAndTime, true, china), "2016年3月5日 下午3:04");
    EXPECT_EQ(DateFormat::mediumText(now.addDays(-1), Parts::Date, true), "昨天");
    // 15:04 in china is 7:04 in UTC, so the half of the day changes as well.
    EXPECT_EQ(DateFormat::mediumText(afternoon, Parts::Time, true, QTimeZone::utc()), "上午7:04");
}

TEST(NumberFormat, FollowsThePattern) {
    // Ties go to the even digit: 0.125 gives 0.12, 0.375 gives 0.38 and 2.5 gives 2. What rounds
    // to zero loses its minus. A # shows a digit only where there is one, so 0.5 becomes ".5".
    struct {
        double number;
        const char *pattern, *text;
    } cases[] = {
        {12.5, "0.00", "12.50"},
        {0.125, "0.00", "0.12"},
        {0.375, "0.00", "0.38"},
        {3, "0", "3"},
        {2.5, "0", "2"},
        {-0.001, "0.00", "0.00"},
        {-7.5, "0.0", "-7.5"},
        {12, "0.##", "12"},
        {12.305, "0.0##", "12.305"},
        {1234567, "#,##0", "1,234,567"},
        {999, "#,##0.00", "999.00"},
        {0.5, "#.##", ".5"},
        {7, "000", "007"},
        {9.9, "￥0.00元", "￥9.90元"},
    };
    for (const auto& [number, pattern, text] : cases)
        EXPECT_EQ(NumberFormat::text(number, pattern), text) << pattern;
}
