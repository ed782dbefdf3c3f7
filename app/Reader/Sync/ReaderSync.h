#pragma once

#include "app/Reader/Content/ReadingPosition.h"
#include "app/Reader/Sync/Absence.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/ui/UIAlertView.h"

class ReaderTraining;
class ZQEpubContentViewController;

// Says when the open book is brought in step with the cloud, asks before mobile data is used for it, and
// offers the position that another device has left there.
class ReaderSync : public Object {
    Q_OBJECT
public:
    ReaderSync(ZQEpubContentViewController& content, ReaderTraining& training);

    std::function<bool()> isReaderFree = [] { return true; }; // for a question
    // From where something is only looked up, if it is: null when the page in sight is being read.
    std::function<Ref<ZQBookMark>()> placeBeforeLook = [] { return nullptr; };

    void didOpenBook();
    void didTurnPage();
    void voiceHasEnded();
    void willDisappear(); // what is asked then is asked again when the book is back in sight
    void didCloseBook();
    Q_SIGNAL void didReceiveMarks();

    // A position that has come waits until it can be offered. Answers whether it was.
    bool offerCloudReadProgress();
    bool isOfferingCloudProgress() const { return !cloudReadProgressAlert.isNull(); }

private:
    bool keepsPlace() const;
    bool takesPart() const;
    bool maySync() const;
    void ask();
    void makeUpForAsking();
    void download();
    void send();
    void exchangeMarks(int round);
    void uploadMarks(int round);
    void keepPlace(const Ref<ZQBookMark>& origin); // of a look, if the page in sight is one
    void placeIsKept(const Ref<ZQBookMark>& place);
    bool isKept(const Ref<ZQBookMark>& origin) const;
    ZQSyncManager::NamesTask chapterNames() const;

    void askForMobileData();
    void answerMobileDataAlert(bool isAllowed, bool isLasting);

    bool canShowCloudReadProgressAlert() const;
    bool showCloudReadProgressAlert();
    void cloudReadProgressIsKnown();
    ReadingPlace cloudPlace() const;
    void gotoCloudPosition();

    ZQEpubContentViewController& content;
    ReaderTraining& training;
    const Ref<ZQReadBook> book;
    const Ref<Absence> absence = make<Absence>();
    QVariantMap cloudReadProgress;
    QPointer<UIAlertView> cloudReadProgressAlert;
    QPointer<UIAlertView> syncUse3GConfirmAlert;
    ReadingPlace keptPlace;                   // where this reading began, or was when it was last kept
    std::optional<ReadingPlace> answeredFrom; // of a look during which the question was answered
    bool keptFinished = false;
    bool isCloudEmpty = false;
    bool isUnanswered = false; // what was asked last
    bool isSyncUse3GConfirmAlertConfirmed = false;
    bool isClosed = false;
};
