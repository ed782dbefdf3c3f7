/*
 * Follows the reader through one day's range of a book and turns positions into rates that a save
 * carries into the shared training record. The record is loaded first, then come the chapter
 * weights, the day's end and the weights of both ends, since later steps build on earlier ones.
 * Reported positions and read stretches raise the tracker's own furthest place, rates and
 * coverage. A save merges these with the record, which may know of reading elsewhere, and hands it
 * to the plan manager. Page numbers come from the delegate and are kept until the range or the
 * layout changes.
 */
#include "app/Services/Plans/ZQTrainingInfo.h"

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/Services/Plans/Celebrations.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Now.h"

#include <QJsonArray>
#include <QJsonDocument>

#include <cmath>

namespace {
// Divides weights while the weight of the whole book is unknown, so that shares stay finite: a
// weight of 5000 then gives 0.05.
constexpr int weightOfUnknownBook = 100000;

// An index that is not known, -1, comes after all others.
bool comesBefore(int index, int other) { return quint64(qint64(index)) < quint64(qint64(other)); }
}

void ZQTrainingInfo::setReadPlanProgress(const Ref<ZQTrainingReadProgress>& record) {
    training = record;
    loadedStart = record->start();
    startChapterIndex = int(record->chapterStart);
    // The stored offset names the first unread element, and the range opens one before it: 8 gives
    // 7, while 0 stays 0.
    startElementIndex = int(record->chapterOffsetStart ? record->chapterOffsetStart - 1 : 0);
    weightElementCount = int(record->wordcnt);
    dailyTargetFinishRate = record->dailyTargetFinishRate;
    loadRates();
    coverage.merge(record->readCoverage);
}

// A share of the task that the record holds wins over the one derived from the target. Without it,
// 0.02 of the book read against a target of 0.04 gives 0.5.
void ZQTrainingInfo::loadRates() {
    todayFinishRate = training->todayFinishRate;
    totalFinishRate = training->totalFinishRate;
    const float ofTarget = dailyTargetFinishRate > 0 ? todayFinishRate / dailyTargetFinishRate : 0;
    todayShowFinishRate =
        std::min(1.f, training->todayShowFinishRate != 0 ? training->todayShowFinishRate : ofTarget);
}

// Text that cannot be parsed leaves the list empty, and setWeightElements may then fill it.
void ZQTrainingInfo::setEpubElementData(const QString& json) {
    const QJsonDocument data = QJsonDocument::fromJson(json.toUtf8());
    elementsCount.clear();
    for (const QJsonValue& base : data["weightedCount"]["elements"].toArray())
        elementsCount << base.toVariant().toInt();
}

// Each entry is the sum of the chapters before it, and a negative count adds nothing: 10, -1 and 5
// give 0, 10 and 10.
void ZQTrainingInfo::setWeightElements(const QList<Ref<ZQOutline>>& chapters) {
    if (!elementsCount.isEmpty()) return;
    int base = 0;
    for (const Ref<ZQOutline>& chapter : chapters) {
        elementsCount << base;
        base += std::max(0, chapter->weightedTextCount);
    }
}

// A chapter without an entry gets the base 0. The table has to be filled before today's ends are
// set, as their weights are kept once worked out.
int ZQTrainingInfo::weightInBook(int chapterIndex, int weightIndex) const {
    return elementsCount.value(chapterIndex) + weightIndex;
}

qint64 ZQTrainingInfo::coverageIndex(int weight) const {
    // The division drops the remainder: at 250 weights to a sample, weight 999 falls into sample
    // 3. A book with fewer weights than samples puts every weight at 0.
    const qint64 readCountPerSample = weightElementCount / ReadCoverage::size;
    return readCountPerSample > 0 ? weight / readCountPerSample : 0;
}

float ZQTrainingInfo::shareOfBook(int weight) const {
    return float(weight) / float(weightElementCount > 0 ? weightElementCount : weightOfUnknownBook);
}

// Today's range

void ZQTrainingInfo::setTodayEnd(int chapterIndex, int elementIndex) {
    endChapterIndex = chapterIndex;
    endElementIndex = elementIndex;
    // The setters accept a weight only while the old one is negative, so without this reset a new
    // range would keep the ends of the last.
    startPageIndex = endPageIndex = todayStartWeightIndex = todayEndWeightIndex = furthestWeight = -1;
    furthest = {startChapterIndex, startElementIndex};
}

void ZQTrainingInfo::setTodayStartWeightIndex(int weightIndex) {
    if (weightIndex < 0 || todayStartWeightIndex >= 0) return;
    todayStartWeightIndex = weightInBook(startChapterIndex, weightIndex);
    todayStartIndex = coverageIndex(todayStartWeightIndex);
}

void ZQTrainingInfo::setTodayEndWeightIndex(int weightIndex) {
    if (weightIndex < 0 || todayEndWeightIndex >= 0 || endChapterIndex < 0) return;
    todayEndWeightIndex = weightInBook(endChapterIndex, weightIndex);
    todayEndIndex = coverageIndex(todayEndWeightIndex);
}

void ZQTrainingInfo::resetTodayEndWeightIndex() {
    todayEndIndex = todayEndWeightIndex = furthestWeight = -1;
    loadRates();
    furthest = {startChapterIndex, startElementIndex};
}

bool ZQTrainingInfo::isCanUpdateReadProgress() const {
    // A day to come was stamped by a clock that went ahead.
    const QDateTime start = QDateTime::fromSecsSinceEpoch(qint64(training->synReadProgressStartTime));
    // Moving the start and saving progress both set this stamp to now, so with full authority
    // either one rules out a move until the date changes.
    return !hasFullAuthority() || start.date() != currentDateTime().date();
}

void ZQTrainingInfo::updateReadProgress(int chapterIndex, int elementIndex, int weightIndex) {
    training->chapterStart = training->chapter = startChapterIndex = chapterIndex;
    training->chapterOffsetStart = training->chapterOffset = startElementIndex = elementIndex;
    training->todayFinishRate = training->todayShowFinishRate = 0;
    training->totalFinishRate = shareOfBook(weightInBook(chapterIndex, weightIndex));
    training->synReadProgressStartTime = secondsSince1970();
    // Keeps hasOutdatedStart from taking this move for a new day.
    loadedStart = training->start();
    // Has to follow the writes to the record, because it reads the rates back from there.
    resetTodayEndWeightIndex();
    ZQReaderPlanManager::sharedReaderPlanManager().syncReadProgressStart(training);
}

int ZQTrainingInfo::calcPageIndex(int chapterIndex, int elementIndex) const {
    if (chapterIndex < 0 || elementIndex < 0 || !delegate) return -1;
    return delegate->calculateReadPlanPageIndex(chapterIndex, elementIndex);
}

// Replaces pages that are already known, whereas isInPlan fills in missing ones. A chapter that is
// laid out anew would otherwise be judged by its old page numbers.
void ZQTrainingInfo::calcStartAndEndPageIndex(int chapterIndex) {
    if (chapterIndex == startChapterIndex) startPageIndex = calcPageIndex(chapterIndex, startElementIndex);
    if (chapterIndex == endChapterIndex) endPageIndex = calcPageIndex(chapterIndex, endElementIndex);
}

bool ZQTrainingInfo::isInPlan(int chapterIndex, int pageIndex, int elementIndex, bool judgmentAuthority) {
    if (elementIndex == -1) return true;
    // Noted before authority is considered, because isOutEndLimited judges by this page for owners
    // of the book too.
    curPageChapter = chapterIndex;
    curPage = pageIndex;
    if (judgmentAuthority && hasFullAuthority()) return true;

    if (comesBefore(chapterIndex, startChapterIndex)) return false;
    if (chapterIndex == startChapterIndex) {
        if (startPageIndex == -1) startPageIndex = calcPageIndex(chapterIndex, startElementIndex);
        if (comesBefore(pageIndex, startPageIndex)) return false;
    }
    // An unknown end chapter, -1, counts as the largest, so known chapters after the start are in
    // the range.
    if (chapterIndex != endChapterIndex) return comesBefore(chapterIndex, endChapterIndex);
    if (endPageIndex == -1) endPageIndex = calcPageIndex(chapterIndex, endElementIndex);
    // With the end on page 7, page 7 passes and page 8 does not, unless start and end are the same
    // element. An end page that stays unknown stops nothing.
    if (pageIndex == -1 || !comesBefore(endPageIndex, pageIndex)) return true;
    return startChapterIndex == endChapterIndex && startElementIndex == endElementIndex;
}

bool ZQTrainingInfo::isElementInPlan(int chapterIndex, int elementIndex, bool judgmentAuthority) {
    if (judgmentAuthority && hasFullAuthority()) return true;
    const int pageIndex = calcPageIndex(chapterIndex, elementIndex);
    // An element without a page is refused here, since isInPlan takes page -1 in the end chapter
    // as inside. The call also makes this the page that isOutEndLimited looks at.
    return pageIndex >= 0 && isInPlan(chapterIndex, pageIndex, elementIndex, judgmentAuthority);
}

bool ZQTrainingInfo::isOutEndLimited() const {
    return std::pair(curPageChapter, curPage) >= std::pair(endChapterIndex, endPageIndex);
}

// Asks the record, not the tracker, so reading merged in from elsewhere counts. The end element
// itself is outside the range: an end at 20 is reached with 19.
bool ZQTrainingInfo::isRangeRead() const {
    return endChapterIndex >= 0 && training->todayFinishRate > 0 &&
           training->furthest() >= ZQTrainingReadProgress::Place(endChapterIndex, endElementIndex - 1);
}

// Progress

void ZQTrainingInfo::setCurChapterIndex(int chapterIndex, int elementIndex, int endWeightIndex) {
    if (chapterIndex < 0 || elementIndex < 0) return;
    // Place and weight only grow, so paging back loses no progress.
    furthest = std::max(furthest, ZQTrainingReadProgress::Place(chapterIndex, elementIndex));
    furthestWeight = std::max(furthestWeight, weightInBook(chapterIndex, endWeightIndex));
}

void ZQTrainingInfo::updateQuality(int chapterIndex, int startWeightIndex, int endWeightIndex) {
    coverage.mark(coverageIndex(weightInBook(chapterIndex, startWeightIndex)),
                  coverageIndex(weightInBook(chapterIndex, endWeightIndex)));
}

// Others see by the day's share whether its task is done, and compare all digits. Six of them are sent. Where
// the whole book is one day's task, its last pages on a later day are no 100 %.
float ZQTrainingInfo::shareOfTask() const {
    const bool isRestOfTask = dailyTargetFinishRate >= 1 && todayStartWeightIndex > 0;
    // Rounds up at the sixth digit, so that the share sent is not below the target: a thirtieth
    // becomes 0.033334.
    return isRestOfTask ? 0 : float(std::ceil(dailyTargetFinishRate * 1e6) / 1e6);
}

float ZQTrainingInfo::calcTodayShowFinishRate() {
    if (todayStartWeightIndex < 0 || furthestWeight < 0 || dailyTargetFinishRate <= 0) return 0;
    // From 1000 to 3000 with the furthest weight at 2000, 1000 of 2000 is done, which shows as
    // 0.5. An unknown end makes the task negative, and neither case below applies.
    const int done = furthestWeight - todayStartWeightIndex,
              task = todayEndWeightIndex - todayStartWeightIndex;
    if (done > 0 && done < task)
        todayShowFinishRate = std::max(todayShowFinishRate, float(done) / float(task));
    // Weight alone does not finish the task; the last element before the end must have been
    // reached as well.
    const bool isAtEnd = furthest >= ZQTrainingReadProgress::Place(endChapterIndex, endElementIndex - 1);
    if (done > 0 && task >= 0 && done >= task && isAtEnd) todayShowFinishRate = 1;
    todayFinishRate = std::max(todayFinishRate, shareOfBook(done));
    // A range is never quite the target, and the last one may be much less.
    if (done > 0 && todayShowFinishRate >= 1) todayFinishRate = std::max(todayFinishRate, shareOfTask());
    totalFinishRate = std::max(totalFinishRate, shareOfBook(furthestWeight));
    return todayShowFinishRate;
}

std::optional<ZQTrainingInfo::Pages>
ZQTrainingInfo::calcTodayReadTodalPage(const QList<Ref<ZQOutline>>& chapters, int chapterIndex,
                                       int elementIndex) {
    showUnfinishPage |= todayShowFinishRate >= 1 || totalFinishRate >= 1;
    if (showUnfinishPage) return {};
    const auto pageInBook = [&](int chapter, int element) {
        const int page = chapters.value(chapter) ? calcPageIndex(chapter, element) : -1;
        return page < 0 ? -1 : chapters[chapter]->startPageCount + page;
    };
    const int start = pageInBook(startChapterIndex, startElementIndex);
    const int end = pageInBook(endChapterIndex, endElementIndex);
    const int place = pageInBook(chapterIndex, elementIndex);
    // Leaves the question open, so a later call can answer it once the pages are known.
    if (start < 0 || end < 0 || place < 0 || !isElementInPlan(chapterIndex, elementIndex, true)) return {};
    showUnfinishPage = true;
    const Pages pages{end - start, end - place};
    // Book pages 10 to 30 with the reader on 18 give 20 in total and 12 unfinished. Owners get
    // past the range check, so a place outside the range is turned away here.
    return pages.unfinished >= 1 && pages.total >= pages.unfinished ? std::optional(pages) : std::nullopt;
}

// Saving

void ZQTrainingInfo::updateTrainingReadProgress() {
    calcTodayShowFinishRate();
    training->todayReadRate = calcTodayCoverRage();
    // The record may have heard of further reading on another device.
    training->todayFinishRate = std::max(training->todayFinishRate, todayFinishRate);
    training->totalFinishRate = std::max(training->totalFinishRate, totalFinishRate);
    training->todayShowFinishRate = todayShowFinishRate;
    std::tie(training->chapter, training->chapterOffset) = std::max(furthest, training->furthest());
    // Merged in before it is written back, or samples that only the record has would be lost.
    coverage.merge(training->readCoverage);
    training->readCoverage = coverage.toText();
    training->synReadProgressStartTime = secondsSince1970();

    // The clock's callback adds to unsavedTime, so this comes before the time is booked below.
    clock.handOver();
    training->dailyReadTime += quint64(unsavedTime);
    // Emptied with its second use, so the next save does not count the same time again.
    training->todayReadTime += quint64(std::exchange(unsavedTime, 0));
    training->lastOperationTime = quint64(millisecondsSince1970());
    training->isNeedUpload = true;
}

AsyncTask<> ZQTrainingInfo::saveTraining(bool upload, bool showCelebrate) {
    updateTrainingReadProgress();
    if (isStopped) training->trainingStatus = ZQTrainingReadProgress::ended;
    return ZQReaderPlanManager::sharedReaderPlanManager().updateTrainingProgress(
        training, upload, showCelebrate && showTodayCelebrate);
}

bool ZQTrainingInfo::isOfEarlierDay() const {
    return training && !training->hasEnded() &&
           ZQReaderPlanManager::hesternalReadTime(double(training->lastSynTime));
}

AsyncTask<> ZQTrainingInfo::beginDay() {
    // Callers share an upload that is still running. The initial cancelled task counts as
    // completed, so the first call starts one.
    if (dayBegins.isCompleted()) dayBegins = saveTraining(true, false);
    return dayBegins;
}

bool ZQTrainingInfo::showTodayTrainingCelebrate() {
    if (!training || !isOutEndLimited()) return false;
    updateTrainingReadProgress();
    const bool isDue = delegate && Celebrations::isDayDue(*training);
    // Set before the record is stored, so that the table already knows of the celebration when it
    // is shown.
    if (isDue) training->todayCelebrateShowTime = serversTime();
    ZQReaderPlanManager::sharedReaderPlanManager().updateDBTrainingReadProgress(*training);
    if (isDue) delegate->showTrainingCelebrate();
    return isDue;
}

void ZQTrainingInfo::stopTTS() {
    if (delegate) delegate->readPlanStopTTS();
}

void ZQTrainingInfo::buyTrainingBook() {
    if (delegate) delegate->showPayView();
}
