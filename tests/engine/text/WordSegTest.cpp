/*
 * Checks that findWord gives the first and last index of a word, counted in whole characters, and
 * leaves both alone when it fails.
 */
#include "engine/text/WordSeg.h"

#include <gtest/gtest.h>

TEST(WordSeg, FindsTheWordAroundACharacter) {
    int first = -5, last = -5;
    ASSERT_TRUE(engine::findWord(U"我们学习", 2, first, last));
    EXPECT_EQ(first, 2);
    EXPECT_EQ(last, 3);
    ASSERT_TRUE(engine::findWord(U"𠀀我们", 1, first, last));
    EXPECT_EQ(first, 1);
    EXPECT_EQ(last, 2);
    EXPECT_FALSE(engine::findWord(U"我们", 2, first, last));
    EXPECT_FALSE(engine::findWord(U"", 0, first, last));
    EXPECT_EQ(first, 1);
}
