/*
 * The last step of giving books: a one-section grid of the chosen books with a message box below
 * it. The page is its own text view delegate, so textViewDidChange sees each edit, and the two
 * layout constraints let the code change the height of the box and lift the bottom view. Whoever
 * opens the page fills in books, fromIM and receiver before it is shown.
 */
#pragma once

#include "app/IM/Gifts/GiftGridViewController.h"
#include "app/IM/Notifications.h"
#include "app/Services/Messages/Store/ZQChatTextModel.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQ50UI/Input/PlaceholderTextView.h"
#include "app/ZQFramework/Route/Scheme.h"

#include <optional>

// A forward declaration is enough, since this header only takes a Notification by reference.
struct Notification;

// sb://SendBook/ZQSendBookConfirmViewController: packs the books with a message, and hands the packet to the
// chat (SendBookInIMNotification) or to the share pop-up.
class ZQSendBookConfirmViewController : public GiftGridViewController,
                                        public Routable,
                                        public UITextViewDelegate {
    Q_OBJECT
    FIELD(QList<Ref<ZQCloudBook>>, books)
    FIELD(bool, fromIM)
    FIELD(Ref<PlaceholderTextView>, textView)
    FIELD(Ref<NSLayoutConstraint>, textViewHeight)
    FIELD(Ref<NSLayoutConstraint>, bottomViewLayoutConstraint)
public:
    Schemes schemes() const override;
    // Not among the route's parameters, so a page opened by its address has no receiver unless
    // code sets one.
    std::optional<ChatPartner> receiver; // in whose chat the gift was begun

    void buildUI() override;

    Q_SLOT void confirmBtnClicked();

    int numberOfItemsInSection(UICollectionView*, int) override { return int(books.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                              const NSIndexPath&) override;
    void textViewDidChange(UITextView*) override;

private:
    void moveBottomViewForKeyboardNotification(const Notification& keyboard);
    // The stack is passed in because the page may no longer be able to name its own by then.
    void handOver(const QString& packetId, const QString& advice,
                  const QPointer<UINavigationController>& stack);
    void leave();
};
