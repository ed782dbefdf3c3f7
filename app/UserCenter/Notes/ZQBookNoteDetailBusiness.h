#pragma once

#include "app/ZQ50API/Reading/BookNotes.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The user's notes of one book, as the cloud has them.
class ZQBookNoteDetailBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(Ref<GetPersonalBookNoteInfoRequest>, request, setRequest) // the last answer

public:
    ZQBookNoteDetailBusiness() { promptsWhenEmpty = false; }

    AsyncTask<> getPersonalBookNoteInfoWithVersionTime(qint64 versionTime, const QString& productId,
                                                       const QVariant& cursor);
    // In the cloud, and then in the book on this phone.
    AsyncTask<> deleteBookNote(BookNoteDetailModel& note);
};
