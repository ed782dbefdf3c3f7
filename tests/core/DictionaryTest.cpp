/*
 * Looks up a line of mixed Chinese and English and checks the entries that come back once the task
 * has ended.
 */
#include "platform/core/dictionary/Dictionary.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

TEST(Dictionary, KnowsCharactersAndEnglishWordsInTheirForms) {
    // "whales'" is led back to "whale", the last of the four entries, so the unknown "xyzzyx" adds
    // none.
    const auto task = Dictionary::lookUp("月亮，月 The whales' xyzzyx");
    ASSERT_TRUE(waitUntil([&] { return task.isCompleted(); }));
    const QList<Dictionary::Entry> found = task.result();
    ASSERT_EQ(found.size(), 4);
    EXPECT_EQ(found[0].word + found[0].reading, "月yuè");
    EXPECT_TRUE(found[0].meaning.startsWith("moon"));
    EXPECT_EQ(found[1].reading, "liàng");
    EXPECT_EQ(found[3].word, "whale");
    EXPECT_TRUE(found[3].meaning.contains("mammal")) << found[3].meaning.toStdString();
    EXPECT_FALSE(found[3].meaning.contains("Webster"));
}
