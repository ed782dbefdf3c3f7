/*
 * Translates between the button that started a download and the text kept in its buttonName.
 */
#include "app/BookStore/Detail/Buttons/StartedBy.h"

#include "app/ZQFramework/Store/Records/ZQEBook.h"

namespace {
// As the shelf's rows name them.
const QMap<StartedBy, QString>& buttonNames() {
    // The texts must differ from each other, since startedBy searches them backwards; a changed
    // one no longer matches names already set.
    static const QMap<StartedBy, QString> names{{StartedBy::Read, "read"},
                                                {StartedBy::Borrow, "borrow"},
                                                {StartedBy::Whole, "download"},
                                                {StartedBy::PaperTrial, "read-paper"}};
    return names;
}
}

void setStartedBy(ZQEBook& download, StartedBy button) { download.buttonName = buttonNames().value(button); }

StartedBy startedBy(const ZQEBook& download) {
    // A name that is not in the map gives Other.
    return buttonNames().key(download.buttonName, StartedBy::Other);
}
