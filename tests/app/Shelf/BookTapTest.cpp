/*
 * Checks what a tap on a shelf row leads to: opening the book, fetching it, pausing its download
 * or offering a way to get it. The fixture signs a reader in and builds rows out of three things:
 * the kind of row, its download state and the reader's claim to the book. The first test asks
 * tapOn about rows at rest, the second about rows whose download is running.
 */
#include "app/Services/Reading/BookTap.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Plans/ZQReaderPlanDatabaseManager.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/network/Reachability.h"
#include "tests/app/Shelf/Cloud.h"

namespace {
using enum BookTap;

struct BookTaps : Cloud {
    enum Owner { Nobody, User, EndedPlan }; // of the book, wherever its file is

    // Prepares the reader's claims before a test starts. The first update enters a plan with 水浒传
    // in it. The second, with an empty list for the same account, turns that plan into an ended
    // one.
    BookTaps() {
        signInAs(standin::People::lin);
        const auto training = make<ZQTrainingReadProgress>();
        training->custId = UserInfo::sharedInstance().userPubId;
        training->planId = training->trainingId = 1;
        training->mediaId = idOf("水浒传");
        ZQReaderPlanDatabaseManager::updateTrainingDatas({training}, training->custId);
        ZQReaderPlanDatabaseManager::updateTrainingDatas({}, training->custId); // she leaves it
    }
    // Builds a row without putting it on the shelf. The owner picks a title whose standing with
    // the account fits, so the order of the titles must match that of the Owner values.
    Ref<ZQEBook> rowFor(int type, ZQEBook::DownloadState state, Owner owner = Nobody, bool isOver = false) {
        const char* titles[]{"西游记", "呐喊", "水浒传"};
        const auto row = storeBook(QString::number(idOf(titles[owner])), type);
        row->downloadState = state;
        row->userId = UserInfo::sharedInstance().userPubId;
        // The loan began a minute ago. A duration of 90 leaves 30 seconds, while one of 30 ended
        // 30 seconds ago.
        if (type == ZQEBook::Borrowed) row->borrowCreateTime = serversTime() - 60;
        if (type == ZQEBook::Borrowed) row->borrowDuration = isOver ? 30 : 90;
        row->monthlyPaymentType = type == ZQEBook::Monthly;
        // Kept in milliseconds, unlike the two loan fields, hence the factor of 1000.
        row->monthlyPaymentEndTime = (serversTime() + (isOver ? -30 : 30)) * 1000;
        return row;
    }
};
}

TEST_F(BookTaps, FollowFromTheRowAndItsRight) {
    // Two rules show in the rows. A right that has ended leads to an offer whatever the download
    // state, and with a right in force a broken-off or paused download is fetched. A sample opens
    // by itself, unless the reader owns the book: then the tap fetches the whole.
    const struct {
        const char* what;
        int type;
        ZQEBook::DownloadState state;
        Owner owner;
        bool isOver;
        BookTap tap;
    } cases[]{
        {"own", ZQEBook::Bought, ZQEBook::Downloaded, User, false, Opens},
        {"own, nothing to download", ZQEBook::Bought, ZQEBook::NotDownloaded, User, false, Opens},
        {"own, broken off", ZQEBook::Bought, ZQEBook::Downloading, User, false, Fetches},
        {"own, paused", ZQEBook::Bought, ZQEBook::Paused, User, false, Fetches},
        {"loan", ZQEBook::Borrowed, ZQEBook::Downloaded, Nobody, false, Opens},
        {"loan, paused", ZQEBook::Borrowed, ZQEBook::Paused, Nobody, false, Fetches},
        {"ended loan", ZQEBook::Borrowed, ZQEBook::Downloaded, Nobody, true, Offers},
        {"ended loan, paused", ZQEBook::Borrowed, ZQEBook::Paused, Nobody, true, Offers},
        {"member's, paused before it is on the list", ZQEBook::Monthly, ZQEBook::Paused, Nobody, false,
         Fetches},
        {"ended membership", ZQEBook::Monthly, ZQEBook::Downloaded, Nobody, true, Offers},
        {"ended plan's", ZQEBook::Bought, ZQEBook::Downloaded, EndedPlan, false, Offers},
        {"ended plan's, paused", ZQEBook::Bought, ZQEBook::Paused, EndedPlan, false, Offers},
        {"serial by the chapter", ZQEBook::SerialByChapter, ZQEBook::Downloaded, Nobody, false, Opens},
        {"whole serial, paused", ZQEBook::WholeSerial, ZQEBook::Paused, User, false, Fetches},
        {"sample", ZQEBook::Trial, ZQEBook::Downloaded, Nobody, false, Opens},
        {"sample, paused", ZQEBook::Trial, ZQEBook::Paused, Nobody, false, Fetches},
        {"sample of an own book", ZQEBook::Trial, ZQEBook::Downloaded, User, false, Fetches},
        {"sample of an ended plan", ZQEBook::Trial, ZQEBook::Downloaded, EndedPlan, false, Opens},
    };
    for (const auto& test : cases)
        EXPECT_EQ(tapOn(*rowFor(test.type, test.state, test.owner, test.isOver)), test.tap) << test.what;

    EXPECT_EQ(tapOn(*imported("a.txt")), Opens);
    const auto anothers = rowFor(ZQEBook::Monthly, ZQEBook::Downloaded);
    // The membership still has 30 seconds to run, but it belongs to another account, so it grants
    // nothing here.
    anothers->userId = "another";
    EXPECT_EQ(tapOn(*anothers), Offers);
    // Without a network the whole book can't be fetched, so the sample of an own book opens after
    // all. This comes last because the pretended state would affect the checks above.
    Reachability::shared().pretend(Reachability::None);
    EXPECT_EQ(tapOn(*rowFor(ZQEBook::Trial, ZQEBook::Downloaded, User)), Opens);
}

TEST_F(BookTaps, PauseADownloadUnlessItIsOnlyASample) {
    // Slow enough that the download is still running when the row is tapped.
    seller.server.bytesPerSecond = 2000;
    withoutWaiting([&] {
        // A tap on a running download pauses it. The third row is a sample of an own book, where
        // going on to the whole matters more than pausing.
        for (const auto& [owner, type, tap] : {std::tuple{User, ZQEBook::Bought, Pauses},
                                               {Nobody, ZQEBook::Trial, Pauses},
                                               {User, ZQEBook::Trial, Fetches}}) {
            const Ref<ZQEBook> row = rowFor(type, ZQEBook::Paused, owner);
            ZQShelfInterface::downloadBookWithEbook(row);
            EXPECT_EQ(tapOn(*row), tap) << type;
            // Takes the row away with its download, so the next round starts with nothing under
            // way.
            ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(row->bookId);
        }
    });
}
