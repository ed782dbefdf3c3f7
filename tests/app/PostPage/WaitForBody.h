/*
 * Polls a snapshot of the first web view until some pixel in column 20, from row 4 to 39, differs
 * from the corner pixel.
 */
#pragma once

#include "platform/ui/web/UIWebView.h"
#include "tests/app/support/AppTest.h"

// The pixels of a body follow its height.
inline void waitForBody() {
    const UIWebView& body = AppTest::first<UIWebView>();
    ASSERT_TRUE(AppTest::waitUntil([&] {
        const QImage picture = body.snapshotImage(1);
        for (int y = 4; y < std::min(40, picture.height()); y++)
            if (picture.pixel(20, y) != picture.pixel(0, 0)) return true;
        return false;
    }));
}
