#include "platform/core/Object.h"

#include <gtest/gtest.h>

TEST(Object, LivesAsLongAsItsOwners) {
    auto first = make<Object>();
    QPointer<Object> watcher = first.get();
    {
        Ref<Object> second = first;
        first = nullptr;
        EXPECT_TRUE(watcher);
    }
    EXPECT_FALSE(watcher);
}
