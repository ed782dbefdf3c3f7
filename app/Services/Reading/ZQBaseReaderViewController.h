#pragma once

#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// What all readers share: the open book, the way onto the screen and off it, and the times at which the book
// was read. A reader fills the screen, without the navigation bar, and is left by `close` alone.
class ZQBaseReaderViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<ZQReadBook>, book)

public:
    enum Source { FromShelf, FromComment, FromItemPage };
    using ReaderBlock = std::function<void(ZQBaseReaderViewController* reader)>;

    // The reader that fits the book, not shown yet; null without a book.
    static Ref<ZQBaseReaderViewController> openReaderWithReadBook(const Ref<ZQReadBook>& book,
                                                                  const ReaderBlock& showBlock,
                                                                  const ReaderBlock& hideBlock,
                                                                  int from = FromShelf);

    ReaderBlock showBlock;
    ReaderBlock hideBlock;
    int from = FromShelf;

    void show();
    virtual void close(); // together with what it presents
    void closeReaderWithHideBlock(const ReaderBlock& block);
    void saveReadInfo();

    UIView* navigationBarBackground() override { return nullptr; }
    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void viewDidDisappear(bool animated) override;
    void didMoveToParentViewController(UIViewController* parent) override;
    void dismissViewController(bool animated, const Completion& completion = {}) override;

private:
    void saveFirstRead();
    void setFillsScreen(bool fills);

    QPointer<UINavigationController> navigation; // still known when the reader has left it
};
