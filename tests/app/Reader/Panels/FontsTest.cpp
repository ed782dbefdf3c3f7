/*
 * Checks how the reader's fonts are fetched from the system, written as files, remembered across
 * restarts and shown in the list. A test launches a manager on the real SystemFonts or on
 * SlowFonts, whose progress it then reports by hand, and waits for the states that follow.
 * Launching again stands for a restart: what the new manager knows must come from the saved list,
 * the settings and the font files.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Fonts/FontData.h"
#include "app/Reader/Fonts/ZQFontListViewController.h"
#include "app/Reader/Notifications.h"
#include "app/Services/OpenBooks/Kernel/FontNameWithFile.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "platform/core/Files.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/ProgressHUD.h"
#include "tests/app/support/AppTest.h"

#include <QFile>

namespace {
// Has no font until the test lets its download end.
struct SlowFonts : SystemFonts {
    QStringList asked;
    ProgressHandler tell;

    bool hasFont(const QString&) const override { return false; }
    QList<Table> tablesOfFont(const QString&) const override { return {{0x68656164, "table"}}; }
    // Keeps the handler of the latest request, so after a second request tell speaks for the
    // second font.
    void matchFont(const QString& name, const ProgressHandler& handler) override {
        asked << name;
        tell = handler;
        tell(DidBegin, 0);
    }
};

struct ReaderFonts : AppTest {
    SlowFonts slow;
    Ref<ZQReaderFontManager> manager;
    Ref<ZQFontListViewController> list;

    // The list refers to the manager, so it is let go first, both here and in the window's
    // controllers; slow is a member and outlives them.
    ~ReaderFonts() override {
        list = nullptr;
        window()->setRootViewController(nullptr);
        manager = nullptr;
    }

    void launch(SystemFonts& source) { manager = make<ZQReaderFontManager>(source); }
    bool reaches(int index, ZQFontState state) {
        return waitUntil([&] { return manager->fonts()[index]->fontState() == state; });
    }
    void showList() {
        list = make<ZQFontListViewController>(*manager);
        const auto navigation = make<ZQ50NavigationController>();
        navigation->setViewControllers({list});
        window()->setRootViewController(navigation);
        settle();
    }
    ZQFontListCell* row(int index) {
        return static_cast<ZQFontListCell*>(list->tableView->cellForRow({0, index}));
    }
};
}

TEST(FontData, IsAnOpenTypeFile) {
    // The first table starts at 44, after a header of 12 bytes and two records of 16. Its 5 bytes
    // are padded to 8, so the second starts at 52. The checksum adds big-endian words and drops
    // the carry: ffffffff + 02000000 gives 01ffffff. The length stays 5.
    EXPECT_EQ(fontDataForTables({{0x43464620, "\xFF\xFF\xFF\xFF\x02"}, {0x68656164, ""}}).toHex(),
              "4f54544f0002002000010000"
              "4346462001ffffff0000002c00000005"
              "68656164000000000000003400000000"
              "ffffffff02000000");
    // For 9 tables the largest power of two is 8: 16 times 8 is 0x80, its exponent is 3, and 16
    // times the one left over is 0x10. With 16 tables nothing is left over.
    for (const auto& [count, head] :
         {std::pair{9, "000100000009008000030010"}, {16, "000100000010010000040000"}})
        EXPECT_EQ(fontDataForTables(QList<SystemFonts::Table>(count)).left(12).toHex(), head);
}

TEST_F(ReaderFonts, EveryListedFontBecomesAFileThatTheEngineReads) {
    launch(SystemFonts::shared());
    EXPECT_EQ(ZQGlobal::getReaderFontIndex(), ZQReaderFontManager::presetFontIndex);
    EXPECT_FALSE(fontNameWithFile(manager->currentFont()->fontFilePath()).isEmpty());
    EXPECT_FALSE(fontNameWithFile(manager->englishFontFile()).isEmpty());
    EXPECT_FALSE(manager->saveSystemFont("NoSuchFont", ZQReaderFont::pathInFontFolder("NoSuchFont")));
    for (int index = 0; index < ZQReaderFontManager::presetFontIndex; index++) {
        const auto font = manager->fonts()[index];
        manager->downloadFont(font);
        ASSERT_TRUE(reaches(index, ZQFontStateDownloaded));
        // A file that calls itself Medium is accepted for a font listed as Bold.
        EXPECT_EQ(fontNameWithFile(font->fontFilePath()).replace("-Medium", "-Bold"), font->fontName);
    }
}

TEST_F(ReaderFonts, WhatALossOfPowerMayHaveTornIsWrittenAnew) {
    const QString path = ZQReaderFont::pathInFontFolder("Times New Roman"), mark = path + ".unsure";
    Files::writeAtomically(path, "torn");
    // The mark stands for a write not yet known to have reached the disk. It may go later than the
    // new file is readable, hence the wait below.
    Files::writeAtomically(mark, "");
    ZQReaderFontManager::prepareAtLaunch();
    launch(SystemFonts::shared());
    EXPECT_FALSE(fontNameWithFile(manager->englishFontFile()).isEmpty());
    EXPECT_TRUE(waitUntil([&] { return !QFile::exists(mark); })); // it lies on the disk
}

TEST_F(ReaderFonts, AFontThatTheSystemLacksFails) {
    launch(SystemFonts::shared());
    manager->fonts()[0]->fontName = "NoSuchFont";
    manager->downloadFont(manager->fonts()[0]);
    EXPECT_TRUE(reaches(0, ZQFontStateInterrupted));
    EXPECT_FALSE(manager->hasFontDownloading());
}

TEST_F(ReaderFonts, TheChoiceOutlivesARestartAsLongAsItsFileDoes) {
    launch(slow);
    manager->downloadFont(manager->fonts()[1]);
    ASSERT_TRUE(reaches(1, ZQFontStateDownloading));
    manager->saveFontListToFile();
    // A download does not outlive its manager, so the saved Downloading comes back as Interrupted.
    launch(slow);
    EXPECT_EQ(manager->fonts()[1]->fontState(), ZQFontStateInterrupted);

    manager->downloadFont(manager->fonts()[1]);
    slow.tell(SystemFonts::DidFinish, 100);
    ASSERT_TRUE(reaches(1, ZQFontStateDownloaded));
    ZQGlobal::setReaderFontIndex(1);
    launch(slow); // the list was not saved again
    // The saved list is older than the download, yet the file's presence is enough for the choice
    // to hold.
    EXPECT_EQ(manager->currentFont(), manager->fonts()[1]);

    manager->saveFontListToFile();
    // Now the list says Downloaded but the file is gone: the file decides, and the choice falls
    // back to the preset.
    QFile::remove(manager->currentFont()->fontFilePath());
    launch(slow);
    EXPECT_EQ(manager->fonts()[1]->fontState(), ZQFontStateNotDownloaded);
    EXPECT_EQ(ZQGlobal::getReaderFontIndex(), ZQReaderFontManager::presetFontIndex);
}

TEST_F(ReaderFonts, ComeOneAfterTheOtherOverWiFiOnly) {
    Reachability::shared().pretend(Reachability::Mobile4G);
    ZQGlobal::setShouldAutoDownloadFont(true);
    launch(slow);
    QStringList announced;
    NotificationCenter::shared().addObserver(
        manager, kFontDidFinishDownloading,
        [&](const Notification& note) { announced << note.userInfo["fontName"].toString(); });
    manager->checkIfNeedStartAutoDownloadTask();
    EXPECT_TRUE(slow.asked.isEmpty());

    // The change of network alone starts the first font; the check is not called again.
    Reachability::shared().pretend(Reachability::WiFi);
    ASSERT_EQ(slow.asked.size(), 1);
    slow.tell(SystemFonts::DidFinish, 100);
    ASSERT_TRUE(reaches(1, ZQFontStateDownloading));
    EXPECT_EQ(announced, QStringList{manager->fonts()[0]->displayFontName});
    // A DidFinish after DidFail neither turns the failure into a success nor starts a third font.
    slow.tell(SystemFonts::DidFail, 0);
    slow.tell(SystemFonts::DidFinish, 0);
    ASSERT_TRUE(reaches(1, ZQFontStateInterrupted));
    EXPECT_EQ(slow.asked.size(), 2);
}

TEST_F(ReaderFonts, TheListFollowsOneDownloadAtATime) {
    launch(slow);
    showList();
    tap(row(0));
    // Font 0 is still downloading, so this tap asks for nothing.
    tap(row(1)->stateButton.get());
    EXPECT_EQ(slow.asked.size(), 1);
    slow.tell(SystemFonts::Downloading, 42);
    EXPECT_TRUE(waitUntil([&] { return row(0)->messageLabel->text() == "下载中42%"; }));
    draw("panels-fonts");

    slow.tell(SystemFonts::DidFail, 0);
    slow.tell(SystemFonts::DidFinish, 0);
    ASSERT_TRUE(reaches(0, ZQFontStateInterrupted));
    EXPECT_EQ(row(0)->messageLabel->text(), "已下载42%");
    EXPECT_TRUE(ProgressHUD::latestIn(list->view()));

    tap(row(1)->stateButton.get());
    slow.tell(SystemFonts::DidFinish, 100);
    ASSERT_TRUE(reaches(1, ZQFontStateDownloaded));
    EXPECT_EQ(row(1)->fontNameLabel->font().fontName(), manager->fonts()[1]->fontName);
    tap(row(1));
    EXPECT_EQ(list->selectedIndex(), 1);
    EXPECT_EQ(row(1)->stateButton->image(), UIImage::imageNamed("iPhone_BT_165"));
    EXPECT_EQ(row(6)->stateButton->image(), UIImage::imageNamed("iPhone_BT_163"));
}
