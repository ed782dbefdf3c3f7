/*
 * Checks the helpers for strings one group at a time: lengths and cuts, covered personal data,
 * address fields, emoji, list insets, numbers, JSON and HTML. Each test compares short inputs with
 * fixed results, most of them edge cases such as empty text, a half character or a missing value,
 * so a changed expectation here means changed behaviour for the callers.
 */
#include "app/ZQFramework/Category/NSString/DictionaryValue.h"
#include "app/ZQFramework/Category/NSString/Insets.h"
#include "app/ZQFramework/Category/NSString/RemoveEmoji.h"
#include "app/ZQFramework/Category/NSString/URLEncode.h"
#include "app/ZQFramework/Category/NSString/UserInfoSecurity.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Spare/NSNumberRepeater.h"
#include "app/ZQFramework/Spare/NSString/Operation.h"
#include "app/ZQFramework/Spare/NSString/RemoveEmoji.h"
#include "app/ZQFramework/Spare/NSString/URLEncode.h"
#include "app/ZQFramework/Spare/NSString/Util.h"
#include "tests/app/support/Logged.h"

#include <gtest/gtest.h>

TEST(StringCategories, CountAChineseCharacterTwice) {
    EXPECT_EQ(charLength("ab"), 2);
    EXPECT_EQ(charLength("读书"), 4);
    // 读 takes 2 and a takes 1, which makes 3. 书 would end at 5, beyond the range of 4, so it is
    // left out rather than cut in half.
    EXPECT_EQ(substringByCharWithRange("读a书b", {0, 4}), "读a");
    EXPECT_EQ(substringByCharWithRange("读a书b", {2, 3}), "a书");
    EXPECT_EQ(substringByCharWithRange("", {0, 4}), "");
}

TEST(StringCategories, CoverPersonalData) {
    // Of eleven digits, the address form covers the first four, the mobile form the fifth to the
    // eighth, and the tel form the last four. Shorter texts have their own rules: two characters
    // stay as they are, and four are covered by the address form only.
    const struct {
        const char *text, *address, *mobile, *tel;
    } cases[] = {{"13", "13", "13", "13"},
                 {"1380", "**80", "1380", "1380"},
                 {"12345", "****5", "1****", "1****"},
                 {"13812345678", "****2345678", "1381****678", "1381234****"}};
    for (const auto& test : cases) {
        EXPECT_EQ(securityForAddress(test.text), test.address);
        EXPECT_EQ(securityForMobile(test.text), test.mobile);
        EXPECT_EQ(securityForTel(test.text), test.tel);
    }
}

TEST(StringCategories, ReadFieldsOfAnAddress) {
    // The bare "b" in the second text below is reported with this message, so it has to be
    // announced before the text is read.
    expectError("Invalid http field");
    EXPECT_EQ(parameters("a=1&b=2"), (QVariantMap{{"a", "1"}, {"b", "2"}}));
    // The later "a" replaces the first one, "b" without a sign is dropped, and "c=" stays as an
    // empty text.
    EXPECT_EQ(parameters("http://x/y?a=%E4%B9%A6&b&c=&a=%26"), (QVariantMap{{"a", "&"}, {"c", ""}}));
    EXPECT_EQ(URLDecodeString(CFURLEncodeString("100% 书&=/")), "100% 书&=/");
    // The separators of the address are kept and only 书 is encoded; CFURLEncodeString above is
    // meant for text that has to come back whole, separators included.
    EXPECT_EQ(URLEncodeString("http://x/书?a=1&b=2"), "http://x/%E4%B9%A6?a=1&b=2");
}

TEST(StringCategories, LeaveEmojiOut) {
    // A keycap is a plain digit followed by joining marks, so the 5 goes with it. A 5 or #
    // standing alone is no emoji, as the next check shows.
    EXPECT_EQ(removedEmojiString("好书😀，5️⃣星⭐️ a©"), "好书，星 a");
    EXPECT_FALSE(isIncludingEmoji("好书 5#"));
    // 0xD83D is the first half of a surrogate pair, as is left over when a text is cut in the
    // middle of an emoji. It is removed although it doesn't count as an emoji.
    const QString half = QString("好") + QChar(0xD83D);
    EXPECT_EQ(removeHalfEmoji(half), "好");
    EXPECT_FALSE(isEmoji(half.last(1)));
}

TEST(StringCategories, ReadInsetsOfLists) {
    // A single number is used for every side but the bottom, which stays 0. Three numbers are no
    // known form and give empty insets.
    EXPECT_EQ(insetsValue("15"), makeInsets(15, 15, 0, 15));
    EXPECT_EQ(insetsValue("10,20"), makeInsets(10, 10, 0, 20));
    EXPECT_EQ(insetsValue("1,2,3,4"), makeInsets(1, 1, 3, 2));
    EXPECT_EQ(insetsValue("1,2,3"), UIEdgeInsets());
}

TEST(StringCategories, ReadNumbersAndJson) {
    EXPECT_TRUE(isAllNumber(" -12 "));
    EXPECT_FALSE(isAllNumber("12a"));
    EXPECT_FALSE(isAllNumber(""));
    EXPECT_EQ(toNumber("1,234.5"), 1234.5);
    EXPECT_EQ(toNumber("twelve"), std::nullopt);
    // Reading skips the space in front and stops at the first character that is no digit; a
    // negative number wraps around to the largest value.
    EXPECT_EQ(unsignedLongLongValue(" 12本"), 12u);
    EXPECT_EQ(unsignedLongLongValue("-1"), ~0ull);
    EXPECT_EQ(decimalwithFormat(2.675000001, "0.00"), "2.67");
    EXPECT_EQ(correctNum("007"), "7");
    // Zeros in front are dropped, so a text of nothing but a zero ends up empty.
    EXPECT_EQ(correctNum("0"), "");
    const QVariantMap object{{"name", "书"}, {"count", 2}};
    EXPECT_EQ(dictionaryValue(NSString::stringValueWithJson(object)), QVariant(object));
    EXPECT_FALSE(dictionaryValue("{").isValid());
    // Text that already looks escaped is escaped again, so it is shown exactly as it was typed.
    EXPECT_EQ(htmlString("a < b &amp;"), "a&nbsp;&lt;&nbsp;b&nbsp;&amp;amp;");
}
