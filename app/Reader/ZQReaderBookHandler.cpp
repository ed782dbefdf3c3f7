/*
 * Answers a request to open a book by keeping the page as the current view controller and telling
 * the user that the reader is still to come.
 */
#include "app/Reader/ZQReaderBookHandler.h"

#include "app/Common/ComesLater.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

void ZQReaderBookHandler::openBookWithEBook(const Ref<ZQEBook>& book, UIViewController* page,
                                            const DismissHandler&, int, const RefreshHandler&) {
    currentViewController = page;
    comesLater("Reading " + book->name);
    ZQHUD::alertWithMessage("阅读器即将上线，敬请期待");
}

#include "moc_ZQReaderBookHandler.cpp"
