/*
 * Pins the texts made from sizes, counts, prices and dates, and the helpers for colours, time
 * spans and text measuring. Most number formats go through check(), which runs one function over
 * pairs of value and expected text. The cases sit close to the limits where a unit or a rounding
 * changes.
 */
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Spare/ZQ50Formater.h"

#include "app/ZQFramework/Category/CalculateSize.h"
#include "app/ZQFramework/Spare/CalculateSize.h"
#include "app/ZQFramework/Spare/ZQUtilities.h"

#include <gtest/gtest.h>

using namespace ZQ50Formater;

namespace {
// Both types are spelled out at each call: T cannot be deduced from nested braces, and F comes
// before it. A function type given for F becomes a pointer in the parameter.
template <typename F, typename T>
void check(F format, std::initializer_list<std::pair<T, const char*>> cases) {
    for (const auto& [value, text] : cases)
        EXPECT_EQ(format(value), text) << value;
}
}

TEST(Formater, WritesCounts) {
    // The unit changes at 1023, not 1024: 1023 bytes are 0.999 KB and print as "1.0 KB", and the
    // same happens one step up at 1023 * 1024.
    check<decltype(stringFromFileSize), quint64>(stringFromFileSize, {{1022, "1022 bytes"},
                                                                      {1023, "1.0 KB"},
                                                                      {1023 * 1024 - 1, "1023.0 KB"},
                                                                      {1023 * 1024, "1.0 MB"},
                                                                      {5ull << 30, "5.0 GB"}});
    check<decltype(stringFromWordCount), quint64>(
        stringFromWordCount, {{9999, "9999"}, {10000, "1 万字"}, {15000, "1.5 万字"}, {100000, "10 万字"}});
    check<decltype(stringFromClickCount), quint64>(stringFromClickCount,
                                                   {{9999, "9999次"}, {20000, "2 万次"}});
    // Rounds to one decimal and drops a zero: 120500 is 12.05 and becomes 12.1, 129600 is 12.96
    // and becomes 13.
    check<decltype(stringFromRoundingNumber), quint64>(
        stringFromRoundingNumber,
        {{99999, "99999"}, {120400, "12W"}, {120500, "12.1W"}, {123456, "12.3W"}, {129600, "13W"}});
    // Cuts instead of rounding: 129999 stays 12.9, where the function above would give 13.
    check<decltype(stringFromUnroundingNumber), quint64>(
        stringFromUnroundingNumber,
        {{99999, "99999"}, {123456, "12.3W"}, {120999, "12W"}, {129999, "12.9W"}});
    // Keeps at most two decimals and drops zeros only behind the point, so 0.004 becomes "0" but
    // 100 stays whole.
    check<decltype(stringForPrice), double>(
        stringForPrice, {{12, "12"}, {12.5, "12.5"}, {12.05, "12.05"}, {0.004, "0"}, {100, "100"}});
    check<decltype(yuanOrFreeText), double>(yuanOrFreeText, {{12.5, "￥12.50"}, {0, "免费"}});
}

TEST(Formater, WritesTimes) {
    // Whole units are cut, not rounded: 3599 seconds are 59 minutes. A time ahead keeps its minus
    // sign.
    check<decltype(stringFromGapTime), double>(stringFromGapTime, {{59, "0分钟前"},
                                                                   {3599, "59分钟前"},
                                                                   {-7200, "-2小时前"},
                                                                   {86400 * 40, "1个月前"},
                                                                   {86400 * 800, "2年前"}});
    const QDate today = QDate::currentDate();
    const QTime time(9, 5, 30);
    // For today and yesterday the three agree and leave out the seconds; they differ only for
    // older dates.
    for (const auto format : {dateStringWithDate, dateTimeStringWithDate, dateTimeStringNoSecondsWithDate}) {
        EXPECT_EQ(format({today, time}), "今天09:05");
        EXPECT_EQ(format({today.addDays(-1), time}), "昨天09:05");
    }
    const QDateTime longAgo({2015, 3, 5}, time);
    EXPECT_EQ(dateStringWithDate(longAgo), "2015-03-05");
    EXPECT_EQ(dateTimeStringWithDate(longAgo), "2015-03-05 09:05:30");
    EXPECT_EQ(dateTimeStringNoSecondsWithDate(longAgo), "2015-03-05 09:05");
    // Takes milliseconds, and writes month and day without leading zeros.
    EXPECT_EQ(stringFromInterval(longAgo.toMSecsSinceEpoch()), "2015-3-5");
    EXPECT_EQ(channelStringFromDate({today, time}), "Today");
    EXPECT_EQ(channelStringFromDate(longAgo), "03-05");
}

TEST(Utilities, ReadColoursAndSpans) {
    // With eight digits the last pair is the opacity: 0x80 = 128. The variant that gets its alpha
    // as an argument refuses eight digits.
    EXPECT_EQ(ZQColorFromHexString("#FF000080"), QColor(255, 0, 0, 128));
    EXPECT_EQ(ZQColorFromHexString("#e95042"), QColor(0xe9, 0x50, 0x42));
    EXPECT_FALSE(ZQColorFromHexString("#FFF").isValid());
    EXPECT_FALSE(ZQColorFromHexStringWithAlpha("#FF000080", 1).isValid());
    // 86400 + 3600 + 60 + 1.9: one day, one hour, one minute and one second, with the fraction cut
    // off.
    const double span = 90061.9;
    EXPECT_EQ(ZQDayPartOfInterval(span), 1);
    EXPECT_EQ(ZQHourPartOfInterval(span), 1);
    EXPECT_EQ(ZQMinutePartOfInterval(span), 1);
    EXPECT_EQ(ZQSecondPartOfInterval(span), 1);
    EXPECT_EQ(ZQScreenBoundsForOrientation(UIInterfaceOrientation::LandscapeLeft).size(), QSizeF(667, 375));
}

TEST(Utilities, MeasureTextsByLines) {
    const UIFont font = UIFont::systemFontOfSize(10); // 12 points a line
    const TextRoom narrow{.constrainedToSize = {36, 1000}, .padding = makeInsets(1, 2, 3, 4), .lineSpace = 5};
    const QString text = "一二三四五六七八九十"; // three fit into a line of 30
    qsizetype length = -1;
    // The padding takes 2 + 4 from the width of 36 and leaves 30. Ten characters then need four
    // lines: 1 + 3 of padding, 4 * 12 of text and 3 * 5 of space between make 67.
    EXPECT_EQ(calculateSizeWithFont(text, font, narrow, &length), QSizeF(36, 4 + 4 * 12 + 3 * 5));
    EXPECT_EQ(length, 10);

    TextRoom twoLines = narrow;
    twoLines.maxLineCount = 2;
    EXPECT_EQ(calculateSizeWithFont(text, font, twoLines, &length), QSizeF(36, 4 + 2 * 12 + 5));
    // length reports how many characters fit: two lines of three.
    EXPECT_EQ(length, 6);
    EXPECT_EQ(calculateSizeWithFont("", font, narrow, &length), QSizeF(6, 4 - 5));
    EXPECT_EQ(length, 0);

    // The limit takes 15 of the last line's 30 points, so one character of 10 fits there: 3 + 1 =
    // 4.
    twoLines.limit = 15; // beside the last line one character is left
    calculateSizeWithLimitOnLastLine(text, font, twoLines, &length);
    EXPECT_EQ(length, 4);
}
