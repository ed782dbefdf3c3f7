/*
 * Checks property lists, stored defaults, the keychain, file helpers, sandbox folders and bundle
 * data against real files, mostly in temporary folders. The program puts its own fdatasync before
 * the system's, so that a test can raise diskIsBusy and hold every such flush until it lowers the
 * flag. Tests of stored data write through one object and read the same path through another, so
 * that what they compare has been on disk. The flag, the sandbox home, a signal handler and a size
 * limit belong to the whole process, and a test that changes one puts it back for the tests after
 * it.
 */
#include "platform/core/Bundle.h"
#include "platform/core/DiskWrites.h"
#include "platform/core/Files.h"
#include "platform/core/Keychain.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UIDevice.h"
#include "platform/core/UserDefaults.h"
#include "tests/core/LogCapture.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <atomic>
#include <csignal>
#include <filesystem>
#include <thread>

#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>

// Atomic because a test writes it while another thread may be reading it in fdatasync. Left true,
// it would hold up later flushes without end.
static std::atomic<bool> diskIsBusy = false;

// Stands before the system's own for the whole program.
extern "C" int fdatasync(int file) {
    // Looks again about every millisecond, so a held flush goes on soon after the flag falls.
    while (diskIsBusy)
        usleep(1000);
    // Asks the kernel directly, since a call of fdatasync by name would come back to this function
    // without end.
    return int(syscall(SYS_fdatasync, file));
}

namespace {
// Gives each test a fresh folder, which goes with the fixture. The folder must be declared before
// the path made from it, and nothing exists at that path until a test writes it.
struct Storage : testing::Test {
    QTemporaryDir folder;
    QString file = folder.filePath("settings.plist");

    QStringList files() const { return QDir(folder.path()).entryList(QDir::Files); }
    void write(const QByteArray& content) { Files::writeAtomically(file, content); }
};

using PropertyLists = Storage;
using Defaults = Storage;
using FileServices = Storage;

// Points the process-wide home at the test's folder. The former home is read by a member
// initialiser, which runs before the constructor's body changes it, and it is set again before the
// base removes the folder.
struct Secrets : Storage {
    QString before = Sandbox::home();
    QString keychain = folder.filePath("Library/Keychain/items.plist");
    Secrets() { Sandbox::setHome(folder.path()); }
    ~Secrets() override { Sandbox::setHome(before); }
};
}

TEST_F(PropertyLists, KeepEveryKindOfValue) {
    // Each value is an edge: markup and a carriage return, which XML readers turn into a line feed
    // unless it is escaped, the largest unsigned 64-bit number, which no signed one holds, a time
    // with 123 milliseconds, and bytes that begin with zero and so need their length of 3.
    const QVariantMap all{{"text", "a<b>&\r\n\t \"书\" 😀 "},
                          {"empty", ""},
                          {"number", qlonglong(-5)},
                          {"large", qulonglong(18446744073709551615u)},
                          {"fraction", 0.1},
                          {"yes", true},
                          {"moment", QDateTime::fromMSecsSinceEpoch(1457161440123).toUTC()},
                          {"bytes", QByteArray("\0\1\2", 3)},
                          {"list", QVariantList{1LL, QVariantMap{{"in<", "side"}}, QVariantList()}}};
    const auto xml = PropertyList::write(all);
    ASSERT_TRUE(xml);
    EXPECT_EQ(PropertyList::parse(*xml), all);
}

TEST_F(PropertyLists, DropCharactersWithoutAForm) {
    // XML 1.0 allows none of the three in the middle: a control character, half of a surrogate
    // pair and a noncharacter. They are dropped and the rest stays, which leaves "ab".
    const QString text = QStringLiteral("a") + QChar(0x0B) + QChar(0xD800) + QChar(0xFFFF) + 'b';
    EXPECT_EQ(PropertyList::parse(*PropertyList::write(text)), "ab");
}

TEST_F(PropertyLists, RefuseWhatTheyCannotHold) {
    Error error;
    EXPECT_FALSE(PropertyList::write(QVariantMap{{"nothing", QVariant()}}, &error));
    EXPECT_TRUE(error);
}

TEST_F(PropertyLists, TellBrokenText) {
    // A parser that calls itself for each level could run out of stack on 100000 open arrays. An
    // ordinary error is expected instead.
    const QByteArray deep = "<plist>" + QByteArray("<array>").repeated(100000);
    for (const QByteArray& xml : {QByteArray(), QByteArray("no xml"), QByteArray("<plist></plist>"),
                                  QByteArray("<plist><dict><key>a</key><string>b</stri"),
                                  QByteArray("<plist><dict><string>b</string></dict></plist>"),
                                  QByteArray("<plist><dict><key>a</key></dict></plist>"),
                                  QByteArray("<plist><integer>x</integer></plist>"), deep}) {
        Error error;
        // The deep text has 7 + 7 × 100000 = 700007 bytes, so a failure shows only the first 60.
        EXPECT_FALSE(PropertyList::parse(xml, &error).isValid()) << xml.left(60).data();
        EXPECT_TRUE(error) << xml.left(60).data();
    }
}

TEST_F(Defaults, OutliveTheProgram) {
    {
        // Nothing here calls synchronize, so the values must have reached the file by the time
        // this object is gone.
        UserDefaults defaults(file);
        defaults.set("page", 7);
        defaults.set("ratio", 0.5);
        defaults.set("on", true);
        defaults.set("gone", "x");
        // An invalid value removes the key, which is why the second object no longer contains
        // "gone".
        defaults.set("gone", QVariant());
        defaults.set("draft", QVariantMap{{"text", "书"}});
    }
    const UserDefaults defaults(file);
    EXPECT_EQ(defaults.integer("page"), 7);
    EXPECT_EQ(defaults.string("page"), "7");
    EXPECT_EQ(defaults.real("ratio"), 0.5);
    EXPECT_TRUE(defaults.boolean("on"));
    EXPECT_EQ(defaults.dictionary("draft").value("text"), "书");
    EXPECT_FALSE(defaults.contains("gone"));
    // An absent key gives zero, an invalid variant or a null string, depending on the getter, and
    // no error.
    EXPECT_EQ(defaults.integer("absent"), 0);
    EXPECT_FALSE(defaults.object("absent").isValid());
    EXPECT_TRUE(defaults.string("absent").isNull());
}

TEST_F(Defaults, KeepATornFileAndWhatStandsBeforeItsFault) {
    // The text breaks off in the closing tag of page. The draft before it is complete and must be
    // kept, while page must not appear.
    const QByteArray torn = "<plist><dict><key>draft</key><string>书</string><key>page</key><integer>7</int";
    write(torn);
    LogCapture log;
    {
        UserDefaults defaults(file);
        EXPECT_FALSE(defaults.contains("page"));
    }
    EXPECT_TRUE(log.has("is broken"));
    // One is the settings file, the other a copy of the torn one. The listing is sorted by name,
    // so the copy is looked for at index 1.
    ASSERT_EQ(files().size(), 2);
    EXPECT_EQ(Files::read(folder.filePath(files()[1])), torn);
    EXPECT_EQ(UserDefaults(file).string("draft"), "书");
    // The temporary object is gone at the end of the statement, so the next line reads what it
    // left on disk.
    UserDefaults(file).set("page", 8);
    EXPECT_EQ(UserDefaults(file).integer("page"), 8);
}

TEST_F(Defaults, RefuseWhatWouldSpoilTheFile) {
    LogCapture log;
    UserDefaults defaults(file);
    defaults.set("good", 1);
    // The list holds an invalid value, which has no form in a property list. This key alone is
    // refused, and named in the log, so that the good one can still be written.
    defaults.set("bad", QVariantList{QVariant()});
    EXPECT_TRUE(log.has("bad"));
    EXPECT_TRUE(defaults.synchronize());
    EXPECT_EQ(UserDefaults(file).integer("good"), 1);
}

TEST_F(Defaults, SayWhenTheyCannotBeWritten) {
    // Puts a plain file where the path below needs a folder, so that the write must fail. The
    // value still has to be there in memory.
    write("");
    LogCapture log;
    UserDefaults defaults(file + "/below a file.plist");
    defaults.set("a", 1);
    EXPECT_FALSE(defaults.synchronize());
    EXPECT_EQ(defaults.integer("a"), 1);
}

TEST_F(Defaults, LetTheWindowGoOnWhileTheDiskIsBusy) {
    {
        UserDefaults defaults(file);
        defaults.set("draft", "two lines");
        diskIsBusy = true;
        EXPECT_TRUE(defaults.synchronize()); // comes back
        // The name must not appear before the held flush is over, although synchronize has already
        // returned true.
        EXPECT_FALSE(QFile::exists(file));
        for (const char* text : {"old", "new"}) {
            // This thread is the one that lowers the flag, so a flush made here would wait
            // forever. The second round replaces a file that already exists.
            EXPECT_TRUE(Files::writeWithoutWaiting(folder.filePath("copy"), text));
            EXPECT_EQ(Files::read(folder.filePath("copy")), text);
        }
        // Must come before the end of the scope, because the text is expected on disk right after
        // it.
        diskIsBusy = false;
    }
    EXPECT_EQ(UserDefaults(file).string("draft"), "two lines");
}

TEST_F(Defaults, AreWrittenByManyThreads) {
    {
        UserDefaults defaults(file);
        std::vector<std::thread> threads;
        // Every thread has a key of its own, so each key ends at 20 however the threads
        // interleave. Each calls synchronize in rounds 5, 10, 15 and 20, in the midst of the
        // others' changes.
        for (int i = 0; i < 4; ++i)
            threads.emplace_back([&, i] {
                for (int round = 1; round <= 20; ++round) {
                    defaults.set(QString::number(i), round);
                    if (round % 5 == 0) defaults.synchronize();
                }
            });
        // The threads use the defaults by reference, so they must end before the scope does.
        for (auto& thread : threads)
            thread.join();
    }
    const UserDefaults defaults(file);
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(defaults.integer(QString::number(i)), 20);
}

TEST_F(Secrets, AreFoundByAccountAndServiceAndReadableOnlyByTheUser) {
    EXPECT_EQ(Keychain::find("a", "s").status, Keychain::Answer::NotFound);
    EXPECT_TRUE(Keychain::store("one", "a", "s"));
    // The same account and service replace the first secret, while another service, as below,
    // makes an item of its own that a later remove leaves alone.
    EXPECT_TRUE(Keychain::store("two", "a", "s"));
    EXPECT_TRUE(Keychain::store("other", "a", "t"));
    EXPECT_EQ(Keychain::find("a", "s").secret, "two");
    EXPECT_EQ(QFile::permissions(keychain) & (QFile::ReadGroup | QFile::ReadOther), 0);
    EXPECT_TRUE(Keychain::remove("a", "s"));
    EXPECT_EQ(Keychain::find("a", "s").status, Keychain::Answer::NotFound);
    EXPECT_EQ(Keychain::find("a", "t").secret, "other");
}

TEST_F(Secrets, HoldAtOnceWhileTheDiskIsBusy) {
    ASSERT_TRUE(Keychain::store("one", "a", "s"));
    const auto stored = Files::read(keychain);
    diskIsBusy = true;
    EXPECT_TRUE(Keychain::store("two", "a", "s")); // comes back
    EXPECT_TRUE(Keychain::store("other", "b", "s"));
    // The newer secret must be found although the file still has the old bytes.
    EXPECT_EQ(Keychain::find("a", "s").secret, "two");
    EXPECT_EQ(Files::read(keychain), stored);
    diskIsBusy = false;
    // Waits for the held writes, which can end only once the flag is down. The new bytes may be
    // expected in the file after this.
    DiskWrites::finish();
    EXPECT_NE(Files::read(keychain), stored);
    EXPECT_EQ(Keychain::find("a", "s").secret, "two");
    EXPECT_EQ(Keychain::find("b", "s").secret, "other");
}

TEST_F(Secrets, AnUnreadableKeychainIsAFailureAndStaysUntouched) {
    QDir().mkpath(keychain); // a folder where the file should be
    LogCapture log;
    // Failed differs from NotFound, so a caller can tell a keychain that can't be read from one
    // without the item.
    EXPECT_EQ(Keychain::find("a", "s").status, Keychain::Answer::Failed);
    EXPECT_FALSE(Keychain::store("one", "a", "s"));
    EXPECT_TRUE(QFileInfo(keychain).isDir());
}

TEST_F(FileServices, KeepMarksWithAFile) {
    write("x");
    EXPECT_FALSE(Files::extendedAttribute(file, "importType"));
    // Some file systems have no extended attributes, which is a reason to skip the test and not to
    // fail it.
    if (!Files::setExtendedAttribute(file, "importType", "wifiImport"))
        GTEST_SKIP() << "this file system keeps none";
    EXPECT_EQ(Files::extendedAttribute(file, "importType"), "wifiImport");
    EXPECT_FALSE(Files::isExcludedFromBackup(file));
    EXPECT_TRUE(Files::setExcludedFromBackup(file, true));
    EXPECT_TRUE(Files::isExcludedFromBackup(file));
    EXPECT_FALSE(Files::setExcludedFromBackup(file + "x", true));
}

TEST(Sandbox, ClosesThePhonesFoldersToOthers) {
    const QTemporaryDir folder;
    const QString before = Sandbox::home(), empty = folder.filePath("empty"), full = folder.filePath("full");
    const auto everybody = QFile::ReadOther | QFile::ExeOther;
    // The folder inside makes "full" a home that already holds something. "new" is left out here,
    // so setHome meets it as a path that doesn't exist.
    for (const QString& name : {empty, full, full + "/others"}) {
        QDir().mkpath(name);
        QFile::setPermissions(name, QFile::permissions(name) | everybody);
    }
    for (const QString& home : {folder.filePath("new"), empty, full}) {
        Sandbox::setHome(home);
        // Others get in only where both the home and its library let them, hence the common bits
        // of the two. In the full home, which stays open, the library alone must shut them out.
        const auto all = QFile::permissions(home) & QFile::permissions(Sandbox::library());
        EXPECT_FALSE(all & everybody) << qPrintable(home);
        EXPECT_EQ(bool(QFile::permissions(home) & everybody), home == full);
    }
    Sandbox::setHome(before);
}

TEST(Sandbox, NamesNoFolderOutsideOfTheHome) {
    const QTemporaryDir home;
    const QString before = Sandbox::home();
    // With a file of that name, the library folder can't be made. The path must still lie in the
    // home and not fall back to some other place.
    Files::writeAtomically(home.filePath("Library"), "a file in the folder's place");
    Sandbox::setHome(home.path());
    LogCapture log;
    EXPECT_EQ(Sandbox::caches(), home.filePath("Library/Caches"));
    Sandbox::setHome(before);
}

TEST_F(FileServices, KeepTheOldFileWhenTheDiskIsFull) {
    ASSERT_TRUE(Files::writeAtomically(file, "old"));
    // A write beyond the size limit raises this signal, which ends the process by default.
    // Ignored, it lets the write fail with an error.
    const auto formerHandler = std::signal(SIGXFSZ, SIG_IGN);
    rlimit former;
    getrlimit(RLIMIT_FSIZE, &former);
    // Only the soft limit falls to zero. The hard one stays, as an ordinary process couldn't raise
    // it again.
    const rlimit none{0, former.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
    // Both results are kept for later, so that nothing is reported while the limit holds for every
    // file of the process.
    const bool isWritten = Files::writeAtomically(file, "new"),
               isCopied = Files::writeWithoutWaiting(file, "new");
    setrlimit(RLIMIT_FSIZE, &former);
    std::signal(SIGXFSZ, formerHandler);
    EXPECT_FALSE(isWritten || isCopied);
    EXPECT_EQ(Files::read(file), "old");
}

TEST_F(FileServices, TellTheSpaceOnTheDisk) {
    EXPECT_NEAR(double(Files::freeDiskSpace(folder.path())),
                double(std::filesystem::space(folder.path().toStdString()).available),
                1 << 30); // others write, too
    EXPECT_GE(Files::totalDiskSpace(folder.path()), Files::freeDiskSpace(folder.path()));
    // Nothing has been written at this path, and a path that doesn't exist gives -1.
    EXPECT_EQ(Files::freeDiskSpace(file), -1);
}

TEST(Bundle, KnowsItselfAndItsFiles) {
    EXPECT_FALSE(Bundle::identifier().isEmpty());
    EXPECT_FALSE(Bundle::version().isEmpty());
    EXPECT_EQ(Bundle::propertyList("Info").toMap().value("CFBundleIdentifier"), Bundle::identifier());
    EXPECT_TRUE(Bundle::pathForResource("missing.plist").isNull());
}

TEST(UIDevice, KeepsItsAdvertisingIdentifier) {
    const QString identifier = UIDevice::advertisingIdentifier();
    EXPECT_EQ(identifier.size(), 36);
    // Reads the file through a separate object, which shows that the identifier is stored and not
    // just remembered.
    EXPECT_EQ(UserDefaults(Sandbox::library() + "/Preferences/device.plist").string("advertisingIdentifier"),
              identifier);
}
