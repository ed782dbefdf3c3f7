#pragma once

#include "platform/core/Object.h"

#include <memory>

class ZQEpubContentViewController;
class ZQTrainingInfo;

// The content controller's part for a book that is read as a training of a reading plan: it tells the tracker
// of every page, and saves it. Without a tracker it does nothing.
class ContentTraining : public Object {
public:
    explicit ContentTraining(ZQEpubContentViewController& content);
    ~ContentTraining() override;

    ZQTrainingInfo* trainingInfo() const { return tracker.get(); }

    void initTraining(); // whenever the count of the pages begins
    void didCountPages();
    void startTraining(); // today's range holds from then on, unless pages are being counted
    bool isStartTraning() const;
    void resetTrainingChapterAndElement(int chapterIndex, int elementIndex); // today's start is there now

    bool gotoTrainingPageNum(int number); // in the book, from 0; false when it is refused
    void showTrainingUnfinishedPage(int chapterIndex, int elementIndex);
    void showTrainingUnfinishedPage(); // from where this reading began

    void didTurnPage();
    void updateTrainingPersent(); // a page has been drawn
    void didAppear();
    void didDisappear();

private:
    class TrackerDelegate;

    void observeApplication();
    void followRecord();
    void setTrainingChapterAndElement();
    bool weighRange();
    int weightIndex(int chapterIndex, int elementIndex) const;
    void updateTrainingProgress();
    void reportProgress();
    void saveNowAndThen();
    void saveTrainingInfo(bool upload, bool showCelebrate);

    ZQEpubContentViewController& content;
    std::unique_ptr<TrackerDelegate> trackerDelegate;
    Ref<ZQTrainingInfo> tracker;
    std::optional<qint64> timeStartRead; // of the page in sight, in seconds; none while there is none
    bool countsAsRead = false;           // that page
    double lastSaved = 0;                // in seconds, too
};
