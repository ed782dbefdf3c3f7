#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"

#include "app/ZQ50API/Book/AlsoView.h"
#include "app/ZQFramework/Route/ZQRoute.h"

Ref<AlsoViewCellDataSource> AlsoViewCellDataSource::initWithMediaID(const QString& mediaID) {
    constexpr NSRange firstBooks{0, 8};
    const auto source = make<AlsoViewCellDataSource>();
    source->bShowAuthor = true;
    source->title = mediaID.isEmpty() ? "猜你喜欢" : "看了这本书的人还看了";
    const auto request = mediaID.isEmpty() ? ZQ50API::getGuessulikeWithRange(firstBooks)
                                           : ZQ50API::getAlsoViewWithMediaId(mediaID, firstBooks);
    source->askForContent(request).then(source.get(), [source = source.get()](const auto& answer) {
        source->setBookModels(answer->mediaList);
    });
    return source;
}

void AlsoViewCellDataSource::openBookAtIndex(int index) const {
    const Ref<AlsoViewBookModel> book = bookModels().value(index);
    if (!book) return;
    ZQRoute::route().pushViewWithURL("sb://BookStore/BookDetailController",
                                     {{"saleOrProductID", book->isEBook() ? book->saleId : book->mediaId},
                                      {"mediaID", book->mediaId},
                                      {"bookType", book->mediaType()}});
}

#include "moc_AlsoViewCellDataSource.cpp"
