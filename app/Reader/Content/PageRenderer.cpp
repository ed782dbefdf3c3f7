#include "app/Reader/Content/PageRenderer.h"

#include "app/Reader/Kernel/ZQEpubKernel.h"

struct PageRenderer::Request {
    Ref<ZQPageView> view;
    Ref<ZQKernel> kernel;
    Ref<ZQOutline> chapter;
    int chapterNumber = 0;
    int pageNumber = 0;
    int galleryImageIndex = 0;
    QImage texture;
};

struct PageRenderer::Drawing {
    QImage image;
    int startElementIndex = -1;
    int endElementIndex = -1;
    int pageType = 0;
};

namespace {

void loadOverlays(ZQPageView& view, int pageType, bool isEpub) {
    if ((pageType & ZQBookPage::Gallery) && isEpub)
        view.loadGallery();
    else if (pageType & ZQBookPage::AnimatedPicture)
        view.loadGifs();
    else if (pageType & (ZQBookPage::CodeBlock | ZQBookPage::WideTable))
        view.loadInteractiveBlocks();
    if (pageType & ZQBookPage::Video) view.loadVideoCover();
    if (pageType & ZQBookPage::AnswerCovers) view.loadCoverRect();
}

}

void PageRenderer::render(ZQPageView* view) {
    const ZQBookPage& page = *view->page();
    const Request request{view,
                          view->kernel.data(),
                          page.outline,
                          view->kernel->positionInOutlines(page.outline->outlineIndex),
                          page.pageNumber,
                          page.galleryImageIndex,
                          texture};
    if (!view->contentImageView->image()) view->showWaitingView();

    const QString identifier = QStringLiteral("load:%1,%2,%3")
                                   .arg(page.readBook->bookId, QString::number(request.pageNumber),
                                        QString::number(request.chapterNumber));
    const auto render = ZQRenderOperation::renderWithIdentifier(
        identifier, [this, owner = Context(this), request](ZQRenderOperation& operation) {
            const Drawing drawing = draw(request, operation);
            operation.setIsFinishUsingKernel(true);
            mainQueue(owner, [this, request, drawing, render = Ref<Operation>(&operation)] {
                renders.removeOne(render);
                if (!render->isCancelled()) show(request, drawing);
            });
        });
    renders.removeIf([](const Ref<Operation>& earlier) { return earlier->isCancelled(); });
    renders << render;
    ZQRenderOperation::addRender(render);
}

// On the render queue.
PageRenderer::Drawing PageRenderer::draw(const Request& request, const Operation& operation) {
    ZQKernel& kernel = *request.kernel;
    Drawing drawing;
    drawing.image = kernel.imageOfPageNumber(request.pageNumber, request.galleryImageIndex,
                                             request.chapterNumber, &drawing.pageType, request.texture);
    if (operation.isCancelled()) return {};
    kernel.getPageStartIndex(drawing.startElementIndex, drawing.endElementIndex, request.pageNumber,
                             request.chapter);
    return drawing;
}

void PageRenderer::show(const Request& request, const Drawing& drawing) {
    ZQPageView* view = request.view.get();
    ZQBookPage& page = *view->page();
    if (page.pageNumber != request.pageNumber) return;
    // An empty page has a place in the book too.
    page.startElementIndex = std::max(0, drawing.startElementIndex);
    page.endElementIndex = std::max(page.startElementIndex, drawing.endElementIndex);
    page.pageType = drawing.pageType;
    view->hideWaitingView();
    view->contentImageView->setImage(drawing.image.isNull() ? UIImage()
                                                            : UIImage(drawing.image, UIImage::screenScale));
    loadOverlays(*view, drawing.pageType, qobject_cast<ZQEpubKernel*>(request.kernel.get()));
    didRender(view);
}

void PageRenderer::cancelAll() {
    for (const Ref<Operation>& render : std::exchange(renders, {}))
        render->cancel();
}
