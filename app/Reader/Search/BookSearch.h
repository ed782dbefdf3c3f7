#pragma once

#include "app/Reader/Search/ZQBookInnerSearchResult.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"

#include <atomic>

// Searches a book off the main thread. The hits come chapter by chapter, in the order of the text.
class BookSearch : public QObject {
    Q_OBJECT
public:
    using Results = QList<Ref<ZQBookInnerSearchResult>>;

    ~BookSearch() override { stop(); }

    void start(ZQKernel* kernel, const QString& keyword); // in place of the last search and its hits
    void stop();  // doesn't wait; no hit comes after it, and those that have come stay
    void clear(); // stops too

    const QString& keyword() const { return keyword_; }
    const Results& results() const { return results_; }
    Results resultsInPage(const ZQPageModelProtocol& page) const; // a hit across a page break lies on both

    Q_SIGNAL void found();
    Q_SIGNAL void finished(); // not when it was stopped

private:
    struct Hit {
        NSRange context;
        NSRange keyword;
        QString text;
    };
    using StopFlag = std::shared_ptr<std::atomic<bool>>;

    static QList<Hit> searchChapter(ZQKernel& kernel, const Ref<ZQOutline>& chapter, const QString& keyword);
    void add(const QList<Hit>& hits, const Ref<ZQOutline>& chapter);

    QString keyword_;
    Results results_;
    StopFlag isStopped; // of the newest search
};
