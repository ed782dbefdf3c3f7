/*
 * Checks that one book row shows the progress and the buying consent of whichever reader is
 * current, the empty name being the guest. Tests write to the row as the current reader, then
 * switch with ReadingStates::showThoseOf() and read it again. The fixture stores the book and
 * starts as the guest.
 */
#include "app/Common/ReadingStates.h"

#include "app/ZQFramework/Store/BookShelf.h"
#include "tests/app/support/AppTest.h"

namespace {
struct Readers : AppTest {
    Readers() {
        const auto book = ZQEBook::buildEbook();
        book->bookId = "1900";
        ZQDatabaseManager::insertModelWithObject(*book);
        ReadingStates::showThoseOf("");
    }
    static Ref<ZQEBook> book() { return ZQDatabaseManager::getModelWithProductId<ZQEBook>("1900"); }
    static void readTo(float progress, double time) {
        const auto row = book();
        row->readProgress = progress;
        row->lastReadTime = time;
        // Finished means exactly 1. The fractions used in these tests are exact in binary, so
        // comparing floats with == is reliable.
        row->setReadingFinished(progress == 1);
        ZQDatabaseManager::updateModelWithModelObject(*row);
    }
    // This also switches the reader and leaves it switched, so a readTo() that follows writes for
    // the reader asked about last.
    static float progressOf(const QString& reader) {
        ReadingStates::showThoseOf(reader);
        EXPECT_EQ(book()->readingFinished(), book()->readProgress == 1);
        return book()->readProgress;
    }
};
}

TEST_F(Readers, EachHasHisOwnProgressAndBeginsWithTheGuests) {
    readTo(0.25, 1000);
    EXPECT_EQ(progressOf("lin"), 0.25);
    EXPECT_EQ(progressOf(""), 0.25);
    readTo(0.5, 2000);
    EXPECT_EQ(progressOf("lin"), 0.5) << "she has not read it yet";
    // Written for lin, whom the line before made current. zhou therefore starts from the guest's
    // 0.5, not from her 1.
    readTo(1, 3000);
    EXPECT_EQ(progressOf("zhou"), 0.5);
    readTo(0.75, 4000);
    EXPECT_EQ(progressOf("lin"), 1);
    EXPECT_EQ(progressOf(""), 0.5);
    EXPECT_EQ(progressOf("zhou"), 0.75);
}

TEST_F(Readers, AMergeKeepsTheFurtherReadingAndLeavesTheGuestNothing) {
    // The guest always reads later, at 3000 against 2000, so the kept value follows the progress
    // and not the time: 1 against 0.125 keeps 1.
    const struct { float own, guests, kept; } cases[]{{0.5, 0.25, 0.5}, {0.25, 0.5, 0.5}, {1, 0.125, 1}};
    for (const auto& [own, guests, kept] : cases) {
        ReadingStates::showThoseOf("lin");
        readTo(own, 2000);
        ReadingStates::showThoseOf("");
        readTo(guests, 3000);
        ReadingStates::showThoseOf("lin");
        ReadingStates::takeOverGuests();
        EXPECT_EQ(progressOf("lin"), kept);
        EXPECT_EQ(progressOf(""), 0);
    }
}

TEST_F(Readers, NobodyPaysUnaskedBecauseAnotherAllowedIt) {
    const auto buysFor = [](const QString& reader) {
        ReadingStates::showThoseOf(reader);
        return book()->autoBuy;
    };
    const auto allow = [] {
        const auto row = book();
        row->autoBuy = true;
        ZQDatabaseManager::updateModelWithModelObject(*row);
    };
    // The guest allows it first. Unlike progress, this is neither inherited by lin nor handed to
    // zhou by takeOverGuests(), while lin keeps what she allowed herself.
    allow();
    EXPECT_FALSE(buysFor("lin"));
    allow();
    EXPECT_FALSE(buysFor("zhou"));
    ReadingStates::takeOverGuests();
    EXPECT_FALSE(book()->autoBuy);
    EXPECT_TRUE(buysFor("lin"));
}
