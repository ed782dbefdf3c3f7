#pragma once

#include "app/Services/OpenBooks/AttentionClock.h"
#include "app/Services/Plans/PlanProgress.h"
#include "app/Services/Plans/ReadCoverage.h"
#include "platform/core/AsyncTask.h"

class ZQOutline;

// What a tracker asks of the reader.
class ZQReadPlanDelegate {
public:
    virtual ~ZQReadPlanDelegate() = default;
    virtual int calculateReadPlanPageIndex(int chapterIndex, int elementIndex) = 0; // in its chapter, or -1
    virtual void showPayView() = 0;
    virtual void readPlanStopTTS() = 0;
    virtual void showTrainingCelebrate() = 0;
    virtual void showWaiting(const AsyncTask<>&) {}
};

// Follows an open book that is read for a training: today's range, how far and how thoroughly it is read, and
// for how long. A weight index tells how much text and picture lies before an element; operations take those
// of a chapter, and the tracker keeps those of the book. Main thread only.
class ZQTrainingInfo : public Object {
public:
    static constexpr int weightImage = 2;
    static constexpr int pageTimeInterval = 6; // the seconds after which a page counts as read
    static constexpr int pageMinElement = 20;  // a page with fewer counts at once

    struct Pages {
        int total = 0;
        int unfinished = 0;
    };

    Ref<ZQTrainingReadProgress> training;
    ZQReadPlanDelegate* delegate = nullptr; // which owns the tracker

    void setReadPlanProgress(const Ref<ZQTrainingReadProgress>& record);
    bool hasOutdatedStart() const { return training->start() != loadedStart; } // a new day has begun
    // Only the server begins a day. What is open since yesterday asks for it, with all that was read till
    // now.
    bool isOfEarlierDay() const;
    AsyncTask<> beginDay();
    // The weight before each chapter comes with the book, or from its counted chapters.
    void setEpubElementData(const QString& json);
    void setWeightElements(const QList<Ref<ZQOutline>>& chapters);
    int weightElementsCount() const { return int(elementsCount.size()); }

    // Today's range. It opens with the last element that was read before.
    int startChapterIndex = 0, startElementIndex = 0, startPageIndex = -1;
    int firstUnreadElement() const { return int(training->chapterOffsetStart); } // in the start's chapter
    int endChapterIndex = 0, endElementIndex = 0, endPageIndex = -1;
    int todayStartWeightIndex = -1, todayEndWeightIndex = -1;
    float dailyTargetFinishRate = 0;
    int weightElementCount = 0; // of the whole book

    void setTodayEnd(int chapterIndex, int elementIndex); // forgets all that follows from the range
    void setTodayStartWeightIndex(int weightIndex);       // each counts once for a range
    void setTodayEndWeightIndex(int weightIndex);
    void resetTodayEndWeightIndex();
    bool isCanUpdateReadProgress() const; // whether today's start may be moved
    void updateReadProgress(int chapterIndex, int elementIndex, int weightIndex); // moves it

    // With judgmentAuthority, whoever owns the book may read all.
    bool hasFullAuthority() const { return training && training->hasFullAuthority; }
    virtual bool isInPlan(int chapterIndex, int pageIndex, int elementIndex, bool judgmentAuthority);
    bool isElementInPlan(int chapterIndex, int elementIndex, bool judgmentAuthority);
    virtual void calcStartAndEndPageIndex(int chapterIndex);
    virtual bool isOutEndLimited() const; // the page asked about last is today's last, or lies past it

    bool isRangeRead() const; // to its end, perhaps on another phone

    // Progress.
    float totalFinishRate = 0, todayFinishRate = 0; // of the book
    float todayShowFinishRate = 0;                  // of today's task
    bool isTodayDone() const { return todayShowFinishRate >= 1 && !isOfEarlierDay(); }
    int todayCurEndWeightIndex() const { return furthestWeight; }
    void setCurChapterIndex(int chapterIndex, int elementIndex, int endWeightIndex);
    void updateQuality(int chapterIndex, int startWeightIndex, int endWeightIndex); // this was really read
    float calcTodayShowFinishRate(); // brings all rates up to date
    float calcTodayCoverRage() const { return coverage.share(todayStartIndex, todayEndIndex); }
    float calcReadCoverRage() const { return coverage.share(); }
    void enterBookEndPage() { todayShowFinishRate = 1; }
    // Nothing when there is nothing to tell, or it was told already.
    std::optional<Pages> calcTodayReadTodalPage(const QList<Ref<ZQOutline>>& chapters, int chapterIndex,
                                                int elementIndex);
    bool showUnfinishPage = false; // that question is settled

    AttentionClock clock{[this](const QDateTime& start, const QDateTime& end) {
        unsavedTime += start.msecsTo(end);
    }}; // of the reading time

    AsyncTask<> saveTraining(bool upload, bool showCelebrate); // ends with the upload
    virtual bool showTodayTrainingCelebrate();                 // whether it does
    bool showTodayCelebrate = true, showTerminateAlert = true;
    bool trainingEnd() const { return !showTerminateAlert || isStopped || training->hasEnded(); }
    void stopTrainning() { isStopped = true; } // with the next save

    virtual void stopTTS();
    virtual void buyTrainingBook();

private:
    int weightInBook(int chapterIndex, int weightIndex) const;
    qint64 coverageIndex(int weightInBook) const;
    float shareOfBook(int weight) const;
    float shareOfTask() const;
    int calcPageIndex(int chapterIndex, int elementIndex) const;
    void loadRates();
    void updateTrainingReadProgress();

    QList<int> elementsCount;
    ZQTrainingReadProgress::Place loadedStart, furthest;
    int furthestWeight = -1;
    int curPageChapter = 0, curPage = 0;
    ReadCoverage coverage;
    qint64 todayStartIndex = -1, todayEndIndex = 0; // in the coverage
    qint64 unsavedTime = 0;
    bool isStopped = false;
    AsyncTask<> dayBegins = AsyncTask<>::cancelled();
};
