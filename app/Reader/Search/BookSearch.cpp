#include "app/Reader/Search/BookSearch.h"

#include "platform/core/Queue.h"

#include <QFileInfo>

namespace {
Queue& searchQueue() {
    static Queue& queue = *new Queue("book search");
    return queue;
}

// A serial's chapters may not have been downloaded.
QList<Ref<ZQOutline>> searchableChapters(ZQKernel* kernel) {
    QList<Ref<ZQOutline>> chapters = kernel ? kernel->outlines() : QList<Ref<ZQOutline>>();
    chapters.removeIf([](const Ref<ZQOutline>& chapter) {
        return !chapter->chapterId.isEmpty() && !QFileInfo::exists(chapter->documentPath);
    });
    return chapters;
}
}

void BookSearch::start(ZQKernel* book, const QString& keyword) {
    clear();
    keyword_ = keyword;
    isStopped = std::make_shared<std::atomic<bool>>(false);
    searchQueue().async([this, owner = Context(this), stops = isStopped, kernel = Ref<ZQKernel>(book),
                         chapters = searchableChapters(book), keyword]() mutable {
        for (const Ref<ZQOutline>& chapter : chapters) {
            if (*stops) break;
            const QList<Hit> hits = searchChapter(*kernel, chapter, keyword);
            if (hits.isEmpty()) continue;
            mainQueue(owner, [=, this] {
                if (!*stops) add(hits, chapter);
            });
        }
        // The kernel is let go on the main thread.
        mainQueue(owner, [this, stops, kernel = std::move(kernel), chapters = std::move(chapters)] {
            if (!*stops) emit finished();
        });
    });
}

QList<BookSearch::Hit> BookSearch::searchChapter(ZQKernel& kernel, const Ref<ZQOutline>& chapter,
                                                 const QString& keyword) {
    QList<Hit> hits;
    kernel.searchTextWithOutline(chapter, keyword,
                                 [&](NSRange context, NSRange hit, const QString& text, bool&) {
                                     hits << Hit{context, hit, text};
                                 });
    return hits;
}

void BookSearch::add(const QList<Hit>& hits, const Ref<ZQOutline>& chapter) {
    for (const Hit& hit : hits) {
        const auto result = make<ZQBookInnerSearchResult>();
        result->outline = chapter;
        result->keywordRange = hit.keyword;
        result->contentRange = hit.context;
        result->contentStr = hit.text;
        result->keyword = keyword_;
        results_ << result;
    }
    emit found();
}

void BookSearch::stop() {
    if (isStopped) *isStopped = true;
}

void BookSearch::clear() {
    stop();
    keyword_.clear();
    results_.clear();
}

BookSearch::Results BookSearch::resultsInPage(const ZQPageModelProtocol& page) const {
    Results inPage;
    for (const Ref<ZQBookInnerSearchResult>& result : results_)
        if (result->outline->outlineIndex == page.outline->outlineIndex &&
            result->keywordRange.location <= page.endElementIndex &&
            result->keywordRange.end() > page.startElementIndex)
            inPage << result;
    return inPage;
}

#include "moc_BookSearch.cpp"
