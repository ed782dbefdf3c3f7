/*
 * Registers two shortcut entries and carries out the one that was chosen. An entry's type travels
 * as a number in text, written by configShortCutItems and read back by handleShortcutItem.
 * Handling calls giveWay and uncoverPages first and only then looks at the visible page, which
 * decides whether anything needs to be opened.
 */
#include "app/Start/Shortcuts.h"

#include "app/Home/Advert/LaunchView.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/Reading/ReadingRight.h"
#include "app/Start/StartupEventManager.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIApplication.h"

namespace {
enum Type { LastRead = 1, SignIn = 3 };

UIViewController* visibleController() {
    const UINavigationController* navigation = ZQRoute::route().navigationController();
    return navigation ? navigation->visibleViewController() : nullptr;
}

// Subclasses match too, and a missing page counts as no match.
bool isOf(const char* className, const UIViewController* page) { return page && page->inherits(className); }

// Also one that lies below its own settings.
void closeReaderAtOnce() {
    UINavigationController* navigation = ZQRoute::route().navigationController();
    if (!navigation) return;
    if (auto* reader = qobject_cast<ZQBaseReaderViewController*>(navigation->topViewController()))
        reader->closeReaderWithHideBlock([navigation](auto*) { navigation->popViewController(false); });
}
}

void Shortcuts::configShortCutItems() {
    UIApplication::sharedApplication().setShortcutItems({
        {QString::number(LastRead), "打开上次阅读", "lastRead"},
        {QString::number(SignIn), "签到", "signIn"},
    });
}

void Shortcuts::handleShortcutItem(const QString& type) {
    LaunchView::giveWay();
    uncoverPages();
    const UIViewController* visible = visibleController();
    // A reader that is already in front stays as it is. Text that isn't a number becomes 0 and
    // matches neither type.
    if (type.toInt() == LastRead && !isOf("ZQBaseReaderViewController", visible)) gotoReadingController();
    if (type.toInt() != SignIn) return;
    closeReaderAtOnce();
    gotoSignController();
}

void Shortcuts::gotoReadingController() {
    const auto book = ZQShelfInterface::lastReadBook();
    if (!book)
        ZQHUD::alertWithMessage("没有最近阅读的书，来选书吧");
    else if (book->isExpiredLoan())
        ReadingRight::askAgain(book->bookId).then(nullptr, [](const Ref<ZQEBook>& now) {
            if (now && ReadingRight::mayRead(*now))
                return openBook(now, ZQRoute::route().navigationController());
            ZQHUD::alertWithMessage("借阅已过期，请到书架续借或购买全本");
        });
    else
        openBook(book, ZQRoute::route().navigationController());
}

void Shortcuts::gotoSignController() {
    // Keeps a second sign-in page from being put over the first.
    if (isOf("SignEveryDayController", visibleController())) return;
    StartupEventManager::sharedInstance().openSignIn();
}
