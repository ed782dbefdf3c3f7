/*
 * Pairs a pager of faces with the delegate that is given the code of a tapped one. The view holds
 * its delegate weakly, and takes the faces as a map from image name to code.
 */
#pragma once

#include "app/IM/Chat/FaceTable.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIPageControl.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UIScrollViewDelegate.h"

class ZQChatIconViewDelegate {
public:
    virtual ~ZQChatIconViewDelegate() = default;
    virtual void sendIconContent(const QString& code) = 0;
};

// The faces in place of the keyboard, ten a page.
class ZQChatIconView : public UIView, public UIScrollViewDelegate {
    Q_OBJECT
public:
    static constexpr double panelHeight = 172;

    explicit ZQChatIconView(const QRectF& frame, const QVariantMap& faces = FaceTable::faces());

    Weak<ZQChatIconViewDelegate> delegate;
    // Filled by the constructor; the tag of a face's button is its index here.
    QList<std::pair<QString, UIImage>> phraseArray; // codes and their faces
    const Ref<UIScrollView> scrollView = make<UIScrollView>();
    const Ref<UIPageControl> pageControl = make<UIPageControl>();

    void scrollViewDidScroll(UIScrollView*) override;

private:
    void addFaceButton(int index);
};
