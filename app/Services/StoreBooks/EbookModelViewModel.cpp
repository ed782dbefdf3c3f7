/*
 * Makes the view model of an e-book from the store's answer and words its state, prices and size.
 * A published book and a serial get different classes, chosen once when the answer arrives.
 * Purchases and loans are written back into the same model, so what is asked for afterwards,
 * buttons and shelf records included, follows from them.
 */
#include "app/Services/StoreBooks/EbookModelViewModel.h"

#include "app/Common/BuryPoint.h"
#include "app/ZQFramework/Business/ZQBusiness.h"
#include "app/ZQFramework/Category/NSDate/Compare.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Store/Records/BookRelation.h"

// Answers null when there is no sale entity or no book in it; load() relies on this to recognise
// an empty answer.
Ref<EbookModelViewModel> EbookModelViewModel::viewModelWithModel(const Ref<EBookDetailRequest>& answer) {
    const Ref<EBookModel> book = answer->saleEntity ? answer->saleEntity->firstBook() : nullptr;
    if (!book) return nullptr;
    using ViewModel = Ref<EbookModelViewModel>;
    // Both branches are converted to the base reference, since a conditional expression needs one
    // common type.
    const ViewModel viewModel = book->pubEbook() ? ViewModel(make<PubEbookModelViewModel>())
                                                 : ViewModel(make<YcEbookModelViewModel>());
    viewModel->model = answer;
    viewModel->isEbook = book->mediaType != MediaType::Paper;
    return viewModel;
}

AsyncTask<Ref<EbookModelViewModel>> EbookModelViewModel::load(const QString& saleId, const QString& mediaId,
                                                              const QString& channelId,
                                                              const QString& orderSource) {
    using Task = AsyncTask<Ref<EbookModelViewModel>>;
    const QVariantMap tracking = BuryPoint::modelWrap().buryPointDict();
    return ZQ50API::loadEBookDetailWithSaleID(saleId, mediaId, channelId, orderSource, tracking)
        .then(nullptr, [](const Ref<EBookDetailRequest>& answer) {
            const auto book = viewModelWithModel(answer);
            if (!book) return Task::withError(ZQBusiness::emptyError());
            // The date comes with the answer rather than the book, and has to be copied before the
            // book is handed out: updateBookModelBorrrowInfo() compares a loan's start with it.
            book->book().systemDate = answer->serverDate;
            return Task::withValue(book);
        });
}

// Free and gift copies count as bought, and so get the buttons and serial type of a purchase.
bool EbookModelViewModel::hasBought() const {
    return QList<qint64>{BookRelation::Bought, BookRelation::Free, BookRelation::Gift}.contains(
        book().relationType);
}

QString EbookModelViewModel::catalog() const {
    return QString(mediaType() == MediaType::Comic ? "目录（%1话）" : "目录（%1章）").arg(book().chapterCnt);
}

QString EbookModelViewModel::serialStatus() const {
    const YCEBookModel* serial = book().ycEbook();
    if (!serial) return "连载中";
    const bool isComic = mediaType() == MediaType::Comic;
    const QString name = serial->lastChapterName, episodes = QString("%1话").arg(serial->lastIndexOrder);
    // Being finished is tested before whole buying, so a finished serial that is sold whole still
    // reads as finished.
    if (serial->isFull) return isComic ? "共" + episodes + "\n已完结" : "已完结";
    if (serial->isSupportFullBuy) return "连载中";
    if (!isComic) return name.isEmpty() ? "连载中" : "更新至：" + name;
    // For a comic at 12 with the name "A" this is "12话 A"; without a name it is "12话", and with an
    // index of 0 just "A".
    const QString latest = name.isEmpty() ? episodes : serial->lastIndexOrder ? episodes + " " + name : name;
    return "更新至：" + latest + "\n连载中";
}

QString EbookModelViewModel::wordNumber() const { return ZQ50Formater::stringFromWordCount(book().wordCnt); }

Ref<ZQEBook> EbookModelViewModel::ebookForDownload(bool trial, bool borrow) const {
    const auto record = BookViewModel::ebookForDownload(trial, borrow);
    if (borrow) {
        // The start is worked back from the end: an end of 10000 and a duration of 4000 give 6 and
        // 4 after the division. Converting to double first lets the difference go below zero,
        // where unsigned numbers would wrap round.
        record->borrowCreateTime = (double(book().borrowEndTime) - double(book().borrowDuration)) / 1000;
        record->borrowDuration = book().borrowDuration / 1000.0;
    }
    if (const YCEBookModel* serial = book().ycEbook()) {
        // Replaces the type set by the base class, so a serial's record doesn't show whether a
        // trial or a loan was asked for.
        record->type = hasBought() ? ZQEBook::WholeSerial : ZQEBook::SerialByChapter;
        record->supportFullBuy = serial->isSupportFullBuy;
        record->ycCartoonState = mediaType() == MediaType::Comic ? ZQEBook::Cartoon : ZQEBook::NotProbed;
    }
    return record;
}

Ref<ZQEBook> EbookModelViewModel::ebookForMonthlyPaymentDownload(bool asMonthly) const {
    const auto record = ebookForDownload(false, false);
    if (!asMonthly) return record;
    // A serial keeps its own type here; only the two monthly fields below mark it as part of the
    // plan.
    if (record->type == ZQEBook::Bought) record->type = ZQEBook::Monthly;
    record->monthlyPaymentType = 1;
    record->monthlyPaymentEndTime = book().monthlyEndTime;
    return record;
}

// From here on hasBought() is true. Machines made earlier hold their own copy of the states, so
// the buttons change only when actionButtons() is asked again.
void EbookModelViewModel::updateBookModel() { book().relationType = BookRelation::Bought; }

// The end is derived here, so start and duration must be in the same unit. systemDate only moves
// forward: with a start of 100, 95 becomes 100 and 103 stays.
void EbookModelViewModel::updateBookModelBorrrowInfo(quint64 start, quint64 duration) {
    book().borrowDuration = duration;
    book().borrowEndTime = start + duration;
    book().systemDate = std::max(book().systemDate, start); // or seven days would be rounded up to eight
}

// Before a loan the full duration is shown, because the borrow button already holds this text for
// the states after 免费借阅.
QString EbookModelViewModel::textForRemain() const {
    const quint64 remaining = book().isBorrowed() ? book().durationForBorrowRemain() : book().borrowDuration;
    return QString("阅读(剩%1)").arg(NSDate::timeStringForDuration(remaining));
}

// A file size of 0 means that there is nothing to download, so the book isn't available.
bool PubEbookModelViewModel::isAvailable() const {
    return published().fileSize && published().isSupportDevice && EbookModelViewModel::isAvailable();
}

// The e-book's price is set against that of the paper book; without a paper price discountText()
// gives nothing.
QString PubEbookModelViewModel::discount() const {
    return book().freeBook ? QString() : discountText(book().price, book().paperMediaPrice);
}

QString PubEbookModelViewModel::publishDate() const {
    return ZQ50Formater::stringFromInterval(published().publishDate);
}

QString PubEbookModelViewModel::bookSize() const {
    return ZQ50Formater::stringFromFileSize(published().fileSize);
}

// The fraction is cut off, not rounded: 12.9 is shown as 12. priceValue() keeps it.
QString YcEbookModelViewModel::price() const {
    return serial().freeBook ? "免费" : QString("%1铃铛").arg(qint64(priceValue()));
}

// The amount is for the whole book if it is sold whole, otherwise for one unit.
double YcEbookModelViewModel::priceValue() const {
    if (serial().freeBook) return 0;
    return serial().isSupportFullBuy ? serial().price : serial().priceUnit;
}

QString YcEbookModelViewModel::ebookPrice() const {
    const bool isComic = mediaType() == MediaType::Comic;
    const qint64 whole = qint64(serial().price);
    const QString wholeText = QString("%1铃铛/本").arg(whole);
    // Tested before the free cases, so a comic sold whole shows its whole price even when that is
    // 0. Other serials read 免费 if they are free or their unit price is 0.
    if (isComic && serial().isSupportFullBuy) return wholeText;
    if (serial().freeBook || serial().priceUnit == 0) return "免费";
    if (serial().isSupportFullBuy) return whole > 0 ? wholeText : "免费";
    // Reached only by serials that aren't sold whole: a unit price of 30 gives "30铃铛/话" for a
    // comic and "30铃铛/千字" for a text.
    return QString(isComic ? "%1铃铛/话" : "%1铃铛/千字").arg(serial().priceUnit);
}

QString YcEbookModelViewModel::clickNumber() const {
    return ZQ50Formater::stringFromClickCount(book().clickCnt);
}

#include "moc_EbookModelViewModel.cpp"
