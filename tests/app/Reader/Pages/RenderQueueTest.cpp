/*
 * Checks in which order page renders run, which waiting ones are dropped, and what closing waits
 * for. The fixture fills a suspended queue, then lets it run and reads the letters drawn.
 */
#include "app/Reader/Pages/ZQRenderOperation.h"

#include <QSemaphore>

#include <gtest/gtest.h>

namespace {
struct RenderQueue : testing::Test {
    // Held back so that no render starts before all are added.
    RenderQueue() { queue.setSuspended(true); }

    void add(const QString& identifier, bool canBeCanceled = true) {
        const auto render = ZQRenderOperation::renderWithIdentifier(
            identifier, [this](ZQRenderOperation& self) { drawn += self.identifier; });
        render->canBeCanceled = canBeCanceled;
        ZQRenderOperation::addRender(render, queue);
    }
    std::string run() {
        queue.setSuspended(false);
        queue.waitUntilFinished();
        return drawn.toStdString();
    }

    QString drawn;
    // Declared after drawn so that it is destroyed first, while the string its renders write to
    // still exists.
    OperationQueue queue{"test"};
};
}

TEST_F(RenderQueue, DrawsTheNewestFirstAndDropsWhatHasFallenBehind) {
    for (const QChar name : QString("abcdefgh"))
        add(name);
    EXPECT_EQ(run(), "hcdefg");
}

// The second b takes the place of the protected one and runs once; a stays, though older than the
// dropped c.
TEST_F(RenderQueue, KeepsAProtectedRenderUntilOneForTheSamePageComes) {
    add("a", false);
    add("b", false);
    for (const QChar name : QString("cdefghb"))
        add(name);
    EXPECT_EQ(run(), "badefgh");
}

TEST_F(RenderQueue, TurningToAndFroKeepsThePagesInBetween) {
    for (const QChar name : QString("bcadadadad"))
        add(name);
    EXPECT_EQ(run(), "dbca");
}

TEST(RenderOperation, AReaderThatClosesWaitsOnlyForTheKernel) {
    // They hold the render first in the kernel, then past it but still running, which already
    // counts as finished.
    QSemaphore started, mayLeaveKernel, hasLeftKernel, mayEnd;
    ZQRenderOperation::addRenderWithIdentifier("running", [&](ZQRenderOperation& render) {
        started.release();
        mayLeaveKernel.acquire();
        render.setIsFinishUsingKernel(true);
        hasLeftKernel.release();
        mayEnd.acquire();
    });
    started.acquire();
    bool isLateOneDrawn = false;
    ZQRenderOperation::addRenderWithIdentifier("late", [&](ZQRenderOperation&) { isLateOneDrawn = true; });
    ZQRenderOperation::cancelAllOperations();
    EXPECT_FALSE(ZQRenderOperation::isAllFinished());

    mayLeaveKernel.release();
    hasLeftKernel.acquire();
    EXPECT_TRUE(ZQRenderOperation::isAllFinished());

    mayEnd.release();
    // The closures refer to locals, so the test must not end before the queue is done.
    ZQRenderOperation::workingQueue().waitUntilFinished();
    EXPECT_FALSE(isLateOneDrawn);
}
