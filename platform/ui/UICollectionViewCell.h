/*
 * Declares the views that a collection shows and uses again. The base adds an identifier and an
 * empty hook for subclasses; the cell adds a content view, two backgrounds and two flags. Both
 * flag setters are virtual, so that a subclass can react to a change, and the cell takes part in
 * layout and touch handling through its overrides.
 */
#pragma once

#include "platform/ui/UIView.h"

class UICollectionView;

// Any view that a collection uses again: a header, a footer, a cell.
class UICollectionReusableView : public UIView {
    Q_OBJECT
    Q_PROPERTY(QString reuseIdentifier READ reuseIdentifier WRITE setReuseIdentifier)
public:
    using UIView::UIView;

    const QString& reuseIdentifier() const { return identifier; }
    void setReuseIdentifier(const QString& reuseIdentifier) { identifier = reuseIdentifier; }
    // The base clears nothing; a subclass overrides this to drop what it still holds of its former
    // item.
    virtual void prepareForReuse() {}

private:
    QString identifier;
};

// An item of a collection. Its content lies in the content view.
class UICollectionViewCell : public UICollectionReusableView {
    Q_OBJECT
    Q_PROPERTY(bool selected READ isSelected WRITE setSelected)
    Q_PROPERTY(bool highlighted READ isHighlighted WRITE setHighlighted)
public:
    UICollectionViewCell() : UICollectionViewCell(QRectF()) {}
    explicit UICollectionViewCell(const QRectF& frame);

    UIView* contentView() const { return content.get(); }
    UIView* layoutFileContainer() override { return contentView(); }
    // Nothing in this header gives the cell a background, so callers should be ready for null here
    // and from selectedBackgroundView().
    UIView* backgroundView() const { return background.get(); }
    void setBackgroundView(const Ref<UIView>& view);
    UIView* selectedBackgroundView() const { return selectedBackground.get(); }
    void setSelectedBackgroundView(const Ref<UIView>& view);

    bool isSelected() const { return selected; }
    virtual void setSelected(bool isSelected);
    bool isHighlighted() const { return highlighted; }
    virtual void setHighlighted(bool isHighlighted);

    void layoutSubviews() override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;

private:
    UICollectionView* collectionView() const;
    void showSelection();

    Ref<UIView> content;
    Ref<UIView> background;
    Ref<UIView> selectedBackground;
    bool selected = false;
    bool highlighted = false;
};
