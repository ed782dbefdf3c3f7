#include "app/Start/ZQDatabaseUpgrade.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/Plans/ZQReaderPlanDatabaseManager.h"
#include "app/Start/OldShelf.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"
#include "platform/core/StorageTroubles.h"
#include "platform/core/network/ImageCache.h"

#include <QDir>
#include <QFileInfo>
#include <QVersionNumber>

using namespace ZQDatabaseManager;

namespace {
const QString currentVersion = "5.4.0";
const QString wasMoved = "DatabaseWasMoved"; // until its marks are taken over, however many starts that takes

void moveBookFilesAndStyleSheet() {
    const QDir documents(Sandbox::documents());
    for (const QFileInfo& item : documents.entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot)) {
        if (!ZQSandboxHelper::directoryIsEpubFolder(item.filePath())) continue;
        const QString target = ZQSandbox::zqCorporationBooksDirectory() + '/' + item.fileName();
        if (QFileInfo::exists(target) || !QDir().rename(item.filePath(), target))
            LogError(" ---- move book file error = %1", item.fileName());
    }
    const QString style = documents.filePath("style.css");
    if (QFileInfo::exists(style) && !QFile::rename(style, ZQSandbox::cssFilesDirectory() + "/style.css"))
        LogError(" ---- move css file error = %1", style);
}

QString freeNameBeside(const QString& path) {
    QString name;
    for (int number = 1; name.isEmpty() || QFileInfo::exists(name); ++number)
        name = path + ".old-" + QString::number(number);
    return name;
}

// Early versions kept the database among the user's documents. It goes last, so that a start that was cut
// short is made up for by the next one.
bool takeOverPreviousFile() {
    const QString previous = previousDatabasePath(), current = currentDatabasePath();
    if (!QFileInfo::exists(previous)) return true;
    moveBookFilesAndStyleSheet();
    QString target = current;
    {
        Database old(previous); // finishes what was being written when the program last ended
        old.execute("PRAGMA schema_version");
        if (QFileInfo::exists(current)) { // both are in use: the shelf gets the books of both
            if (!createAllBookShelfTables() || !OldShelf::takeOver(old)) return false;
            target = freeNameBeside(current);
        }
    }
    if (target == current) ZQGlobal::store(wasMoved, true, ZQGlobal::AtOnce);
    return QFile::rename(previous, target);
}

bool upgradeFrom(const QVersionNumber& version) {
    if (version.isNull() && !ZQReaderPlanDatabaseManager::createReadPlanTable()) return false;
    if (version < QVersionNumber(4, 2)) {
        ImageCache::shared().clearDisk();
        if (!createAllBookShelfTables() || !createAllBookShelfTriggers() || !createZQClickTable())
            return false;
        if (!OldShelf::takeOver(getUsingDBHelper())) return false;
        if (!ZQBookMarkDatabaseManager::excuteUpdateForOldDatabase(ZQGlobal::stored<bool>(wasMoved)))
            return false;
    }
    if (version < QVersionNumber(5) &&
        !(createAllBookShelfTables() && createUserInfoTable() && createAddressTable()))
        return false;
    if (version < QVersionNumber(5, 2) && !createPersonalInfoTable()) return false;
    if (version < QVersionNumber(5, 3) && !ZQBookMarkDatabaseManager::giveBookmarksTheirEnd()) return false;
    return ZQBookMarkDatabaseManager::giveMarksAnOwner();
}
}

bool ZQDatabaseUpgrade::upgradeDatabase() {
    if (!takeOverPreviousFile()) {
        LogError(" ---- 升级出错 ---- ");
        return false;
    }
    // Without a shelf everything is made, also in the place of a damaged file. A database that was moved
    // here, or has no version, is as old as can be.
    const bool hasShelf = getUsingDBHelper().hasTable<ZQEBook>(),
               hasVersion = hasShelf && !ZQGlobal::stored<bool>(wasMoved);
    const auto installed = QVersionNumber::fromString(ZQGlobal::getInstalledDatabaseVersion()),
               current = QVersionNumber::fromString(currentVersion);
    const QVersionNumber version = hasVersion ? installed : QVersionNumber();
    if (version >= current) return createAllBookShelfTriggers(); // a damaged file may have lost them
    if (!upgradeFrom(version)) return false;
    if (!hasShelf && installed >= current) tellOfTrouble(DataIsDamagedNotification); // it was lost
    ZQGlobal::setInstalledDatabaseVersion(currentVersion);
    ZQGlobal::store(wasMoved, {}, ZQGlobal::AtOnce);
    return true;
}
