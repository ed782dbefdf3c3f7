/*
 * Plays out how the keychain moves secrets between a desktop's store and a file in the sandbox,
 * over several runs of a program. start() stands for a new run: it finishes what is under way,
 * hands over the same store again and opens it. The played store keeps its items between runs and
 * has switches for a desktop that is locked, absent or hanging. The tests set these, sign in or
 * out, and then check what is found, how often the user was asked and whether a secret lies in a
 * file.
 */
#include "platform/core/SecretStore.h"
#include "platform/core/DiskWrites.h"
#include "platform/core/Files.h"
#include "platform/core/Keychain.h"
#include "platform/core/Sandbox.h"
#include "tests/core/LogCapture.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <QDirIterator>
#include <QTemporaryDir>

#include <atomic>
#include <mutex>

namespace {
// A desktop's store and the user before it.
struct PlayedStore : SecretStore {
    // The switches and counters are atomic, because the test changes and reads them while the
    // keychain may be calling from another thread. The mutex guards the items.
    std::atomic<Presence> there = Present;
    std::atomic<bool> isLocked = false, userUnlocks = false, hangs = false, startsWhenRead = false;
    std::atomic<int> questions = 0, reads = 0;
    std::mutex mutex;
    QMap<QByteArray, QByteArray> items;

    Presence presence() override { return there; }
    Answer read(const QByteArray& item, bool mayAsk) override {
        ++reads;
        // Comes before isOpen(), so the very read that wakes the store already meets its lock.
        if (startsWhenRead) there = Present;
        if (!isOpen(mayAsk)) return {Answer::Refused, {}};
        std::lock_guard lock(mutex);
        return {items.contains(item) ? Answer::Found : Answer::NotFound, items.value(item)};
    }
    bool write(const QByteArray& item, const QString&, const QByteArray& content, bool mayAsk) override {
        if (!isOpen(mayAsk)) return false;
        std::lock_guard lock(mutex);
        items[item] = content;
        return true;
    }

private:
    // Decides whether a call gets through. A hanging store holds the calling thread here, and one
    // that is not present refuses. An open one lets the call pass, and a locked one refuses
    // without a question if mayAsk is false. Otherwise the question is counted, and the user's
    // answer becomes the new state of the lock.
    bool isOpen(bool mayAsk) {
        while (hangs)
            QThread::msleep(1);
        if (there != Present) return false;
        if (!isLocked || !mayAsk) return !isLocked;
        ++questions;
        isLocked = !userUnlocks;
        return !isLocked;
    }
};

struct SecretsInStore : testing::Test {
    QTemporaryDir home;
    // Read before the constructor's body changes the home, so that the destructor can restore it.
    QString before = Sandbox::home();
    // The test holds its own share, so the items survive the keychain's change of store.
    std::shared_ptr<PlayedStore> store = std::make_shared<PlayedStore>();
    LogCapture log;

    SecretsInStore() { Sandbox::setHome(home.path()); }
    ~SecretsInStore() override {
        // start() waits for the store to open, which a hanging one would prevent.
        store->hangs = false;
        start(); // after what is still on its way
        DiskWrites::finish();
        Keychain::useStore(nullptr);
        // Comes last, so that the work finished above still goes to the temporary home.
        Sandbox::setHome(before);
    }

    // Answers whether the secrets could be read.
    bool start() {
        Keychain::finish();
        DiskWrites::finish();
        // The function picks the secrets that may wait in the file while the store is locked:
        // those of the service "made up", but not a "token".
        Keychain::useStore(store,
                           [](const QString&, const QString& service) { return service == "made up"; });
        const AsyncTask<bool> opened = Keychain::openStore(true);
        waitUntil([&] { return opened.isCompleted(); });
        return opened.result();
    }

    static QByteArray token() { return Keychain::find("lin", "token").secret; }
    static bool signIn(const QByteArray& token) { return Keychain::store(token, "lin", "token"); }

    // Looks for the secret's Base64 form in the files below the home, after pending writes are
    // done. A file that cannot be read counts as empty.
    bool isInPlainFile(const QByteArray& secret) const {
        DiskWrites::finish();
        for (QDirIterator files(home.path(), QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
            if (Files::read(files.next()).value_or("").contains(secret.toBase64())) return true;
        }
        return false;
    }
};
}

TEST_F(SecretsInStore, LeaveTheFileAndAreReadOnceARun) {
    // No store is in use yet, so the secret goes to the file, from which the next start() moves
    // it.
    ASSERT_TRUE(signIn("secret-one"));
    ASSERT_TRUE(isInPlainFile("secret-one"));
    ASSERT_TRUE(start());
    Keychain::finish();
    EXPECT_FALSE(isInPlainFile("secret-one"));
    ASSERT_TRUE(start());
    // Counted from after the opening: the hit, the miss and the removal below must be answered
    // from what the opening has read.
    store->reads = 0;
    EXPECT_EQ(token(), "secret-one");
    EXPECT_EQ(Keychain::find("shen", "token").status, Keychain::Answer::NotFound);
    EXPECT_TRUE(Keychain::remove("lin", "token"));
    EXPECT_EQ(store->reads, 0);
    ASSERT_TRUE(start());
    EXPECT_EQ(Keychain::find("lin", "token").status, Keychain::Answer::NotFound);
}

TEST_F(SecretsInStore, WhoRefusesIsAskedOnceAndSignsInForThisRun) {
    start();
    signIn("secret-one");
    start();
    store->isLocked = true;
    EXPECT_FALSE(start());
    // Failed rather than NotFound, as the locked store may well hold a token.
    EXPECT_EQ(Keychain::find("lin", "token").status, Keychain::Answer::Failed);
    EXPECT_TRUE(signIn("secret-two"));
    EXPECT_TRUE(Keychain::store("secret-three", "shen", "token"));
    EXPECT_EQ(token(), "secret-two");
    EXPECT_FALSE(isInPlainFile("secret-two"));
    Keychain::finish();
    // The one question came from start(). Finding and storing afterwards must not ask again.
    EXPECT_EQ(store->questions, 1);

    store->isLocked = false; // by another program
    start();
    // What was signed in before the locked store has reached it after all and replaced
    // "secret-one".
    EXPECT_EQ(token(), "secret-two");
    store->isLocked = store->userUnlocks = true;
    EXPECT_TRUE(start());
    EXPECT_EQ(token(), "secret-two");
}

TEST_F(SecretsInStore, OnlyThoseThatMayWaitDoSoInTheFileUntilTheStoreTakesThem) {
    store->isLocked = true;
    // The second run does not store the guest's secret again, so it must find it in the file that
    // the first one left.
    for (const bool isFirst : {true, false}) {
        start();
        if (isFirst) Keychain::store("guest's", "phone", "made up");
        EXPECT_EQ(Keychain::find("phone", "made up").secret, "guest's");
        EXPECT_EQ(token(), "");
        signIn("secret-one");
        EXPECT_TRUE(isInPlainFile("guest's"));
        EXPECT_FALSE(isInPlainFile("secret-one"));
        Keychain::remove("lin", "token"); // which the file tells, too
    }
    store->userUnlocks = true;
    start();
    Keychain::finish();
    EXPECT_FALSE(isInPlainFile("guest's"));
    start();
    EXPECT_EQ(Keychain::find("phone", "made up").secret, "guest's");
}

TEST_F(SecretsInStore, WhoRefusesANewStoreKeepsWhatIsInTheFileAndNoMore) {
    signIn("secret-one");
    store->isLocked = true;
    for (int run = 0; run < 2; ++run) {
        start();
        // Written before there was a store, this secret stays readable from the file in both runs,
        // while a new one is kept out of it.
        EXPECT_EQ(token(), "secret-one");
        Keychain::store("secret-two", "shen", "token");
        EXPECT_FALSE(isInPlainFile("secret-two"));
    }
}

TEST_F(SecretsInStore, WhoSignsOutBeforeALockedStoreStaysSignedOut) {
    start();
    signIn("secret-one");
    start();
    store->isLocked = true;
    start();
    signIn("secret-two");
    // The locked store cannot drop its "secret-one" now. The removal must be remembered beyond
    // this run, or the next open start would bring that secret back.
    Keychain::remove("lin", "token");
    Keychain::finish();
    Keychain::useStore(nullptr); // the program ends
    store->isLocked = false;
    EXPECT_TRUE(start());
    EXPECT_EQ(Keychain::find("lin", "token").status, Keychain::Answer::NotFound);
}

TEST_F(SecretsInStore, BeginAnewWhenTheirItemIsLost) {
    start();
    signIn("secret-one");
    start();
    store->items.clear();
    EXPECT_TRUE(start());
    // The store answered and had nothing, so the result is NotFound, not Failed, and signing in
    // starts afresh.
    EXPECT_EQ(Keychain::find("lin", "token").status, Keychain::Answer::NotFound);
    EXPECT_TRUE(signIn("secret-two"));
    start();
    EXPECT_EQ(token(), "secret-two");
}

TEST_F(SecretsInStore, AreInAFileOnADesktopWithoutAStoreUntilThereIsOne) {
    start();
    signIn("secret-one");
    start();
    store->there = SecretStore::Absent;
    // Without any store even a token goes to the file, unlike before a locked one. The second
    // round shows that a newer token replaces the one there.
    for (const QByteArray secret : {"secret-two", "secret-three"}) {
        EXPECT_FALSE(start());
        EXPECT_TRUE(signIn(secret));
        start();
        EXPECT_EQ(token(), secret);
    }
    store->there = SecretStore::Present;
    EXPECT_TRUE(start());
    // The store still holds "secret-one" from before. The newer secret in the file must win and
    // then leave the file.
    EXPECT_EQ(token(), "secret-three");
    Keychain::finish();
    EXPECT_FALSE(isInPlainFile("secret-three"));
}

TEST_F(SecretsInStore, StayOutOfTheFileWhenReadingStartsTheStore) {
    start();
    signIn("secret-one");
    start();
    store->there = SecretStore::Absent;
    // The store first reports itself absent, then a read starts it and finds it locked. The token
    // must be treated as before a locked store.
    store->startsWhenRead = store->isLocked = true;
    EXPECT_FALSE(start());
    signIn("secret-two");
    EXPECT_FALSE(isInPlainFile("secret-two"));
}

TEST_F(SecretsInStore, AStoreThatHangsHoldsUpNobody) {
    start();
    signIn("secret-one");
    start();
    store->hangs = true;
    // Not start(), which would wait for an opening that cannot complete while the store hangs.
    Keychain::useStore(store);
    const AsyncTask<bool> opened = Keychain::openStore(true);
    EXPECT_EQ(Keychain::find("lin", "token").status, Keychain::Answer::Failed);
    EXPECT_TRUE(signIn("secret-two"));
    EXPECT_EQ(token(), "secret-two");
    Keychain::finish(); // gives it up
    EXPECT_FALSE(opened.isCompleted());
    store->hangs = false;
    EXPECT_TRUE(waitUntil([&] { return opened.isCompleted(); }));
    // The late answer brings the stored "secret-one", which must not displace what was signed in
    // meanwhile.
    EXPECT_EQ(token(), "secret-two");
}
