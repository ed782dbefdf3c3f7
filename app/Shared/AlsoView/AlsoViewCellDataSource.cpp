/*
 * Makes the source of a strip of books and opens the one that was tapped. The source is returned
 * at once with its title but no books; they come later through setBookModels, which tells whoever
 * observes the list. A media id decides both the title and which request is sent.
 */
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"

#include "app/Links/BookPages.h"
#include "app/ZQ50API/Book/AlsoView.h"
#include "app/ZQFramework/Network/NetworkReturn.h"

Ref<AlsoViewCellDataSource> AlsoViewCellDataSource::initWithMediaID(const QString& mediaID) {
    static constexpr NSRange firstBooks{0, 8};
    const auto source = make<AlsoViewCellDataSource>();
    source->bShowAuthor = true;
    source->title = mediaID.isEmpty() ? "猜你喜欢" : "看了这本书的人还看了";
    // The asking may go on after the source is gone, so it holds only a QPointer. Once that is
    // null, an empty result ends it.
    askUntilItWorks([source = QPointer(source.get()), mediaID] {
        if (!source) return AsyncTask<>::withValue({});
        const auto request = mediaID.isEmpty() ? ZQ50API::getGuessulikeWithRange(firstBooks)
                                               : ZQ50API::getAlsoViewWithMediaId(mediaID, firstBooks);
        const auto show = [source](const auto& answer) { source->setBookModels(answer->mediaList); };
        return source->loading = source->askForContent(request).then(source, show);
    });
    return source;
}

// An index outside the list gives null and opens nothing.
void AlsoViewCellDataSource::openBookAtIndex(int index) const {
    if (const Ref<AlsoViewBookModel> book = bookModels().value(index))
        openBookPage({.saleId = book->saleId,
                      .mediaId = book->mediaId,
                      .productId = book->mediaId,
                      .kind = book->mediaType()});
}

#include "moc_AlsoViewCellDataSource.cpp"
