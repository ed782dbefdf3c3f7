#pragma once

#include "app/ZQ50API/Book/Catalogs.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// A book's table of contents. Each load replaces the rows in the model; a failure leaves them.
class BookCatalogBusiness : public ZQBusiness {
    Q_OBJECT
    FIELD(qint64, bookMediaType)
    FIELD(qint64, total) // of a serial's chapters
    FIELD(bool, isOwned) // by the user, with all its chapters
public:
    static constexpr int rangeLength = 100; // of the chapters that are shown at a time
    static inline const QString emptyMessage = "此书没有目录，精彩内容尽在阅读中";

    // For a serial, a comic or a published e-book; another kind gives a cancelled task.
    AsyncTask<> loadCatalogWithBookID(const QString& bookID, qint64 bookType, const QString& bookName,
                                      const QString& author, NSRange range);
    AsyncTask<> getPubEbookCatalogWithMediaID(const QString& mediaID, const QString& bookName,
                                              const QString& author);
    AsyncTask<> getYCEbookCatalogWithMediaID(const QString& mediaID, NSRange range);
    AsyncTask<> getPbookCatalog(const QString& text, const QString& bookName, const QString& author);

private:
    AsyncTask<> publish(const Ref<ZQ50TableViewCellViewModel>& heading, const CellViewModels& entries);
};

// A chapter of a serial, as a row.
class YcEbookChapterViewModel : public Object {
    Q_OBJECT
    FIELD(Ref<GetYCEbookCatalogRequest>, request)
    FIELD(Ref<YcEbookChapter>, chapter)
    FIELD(bool, isOwned)
    Q_PROPERTY(QString chapterName READ chapterName)
    Q_PROPERTY(QString feeText READ feeText)
    Q_PROPERTY(bool isCharged READ isCharged)
public:
    enum Fee { Free, FreeForNow, Charged };

    static Ref<YcEbookChapterViewModel> viewModelWithRequest(const Ref<GetYCEbookCatalogRequest>& request,
                                                             const Ref<YcEbookChapter>& chapter);

    QString chapterName() const { return chapter->title; }
    Fee fee() const { return chapter->isFree ? Free : request->isTimeFree ? FreeForNow : Charged; }
    QString feeText() const { return QStringList{"免费", "限时免费", ""}[fee()]; }
    bool isCharged() const { return fee() == Charged && !isOwned && !chapter->isBought; }
};
