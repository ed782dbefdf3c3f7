/*
 * Holds what a button shows in tables keyed by control state, one table for titles, one for
 * attributed titles, one for title colours, one for images and one for backgrounds. The setters
 * that take a state are the way in; the properties with a state in their name are thin forwards to
 * them with that state fixed, so that a layout file can reach the same tables. Reading goes two
 * ways: the property getters ask a table for the value of one named state, while the current
 * getters here ask for what is shown in the state the button has at that moment. Geometry is split
 * into virtual rectangle methods, which a subclass can override without taking over the layout or
 * the drawing.
 */
#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/StateValues.h"
#include "platform/ui/UIFont.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// A title, an image and a background, each of which may differ by state.
class UIButton : public UIControl {
    Q_OBJECT
    Q_PROPERTY(ButtonType buttonType READ buttonType WRITE setButtonType)
    Q_PROPERTY(UIFont font READ font WRITE setFont)
    Q_PROPERTY(UIEdgeInsets contentEdgeInsets READ contentEdgeInsets WRITE setContentEdgeInsets)
    Q_PROPERTY(UIEdgeInsets titleEdgeInsets READ titleEdgeInsets WRITE setTitleEdgeInsets)
    Q_PROPERTY(UIEdgeInsets imageEdgeInsets READ imageEdgeInsets WRITE setImageEdgeInsets)
    Q_PROPERTY(bool adjustsImageWhenHighlighted MEMBER adjustsImageWhenHighlighted)
    Q_PROPERTY(bool adjustsImageWhenDisabled MEMBER adjustsImageWhenDisabled)

    Q_PROPERTY(QString title READ title WRITE setTitle)
    Q_PROPERTY(NSAttributedString attributeTitle READ attributeTitle WRITE setAttributeTitle)
    Q_PROPERTY(QString higlightedTitle READ higlightedTitle WRITE setHiglightedTitle)
    Q_PROPERTY(QString selectedTitle READ selectedTitle WRITE setSelectedTitle)
    Q_PROPERTY(QColor titleColor READ titleColor WRITE setTitleColor)
    Q_PROPERTY(QColor highlightedTitleColor READ highlightedTitleColor WRITE setHighlightedTitleColor)
    Q_PROPERTY(QColor selectedTitleColor READ selectedTitleColor WRITE setSelectedTitleColor)
    Q_PROPERTY(QColor disabledTitleColor READ disabledTitleColor WRITE setDisabledTitleColor)
    Q_PROPERTY(UIImage image READ image WRITE setImage)
    Q_PROPERTY(UIImage higlightedImage READ higlightedImage WRITE setHiglightedImage)
    Q_PROPERTY(UIImage selectedImage READ selectedImage WRITE setSelectedImage)
    Q_PROPERTY(UIImage disabledImage READ disabledImage WRITE setDisabledImage)
    Q_PROPERTY(UIImage backgroundImage READ backgroundImage WRITE setBackgroundImage)
    Q_PROPERTY(UIImage highlightedBackgroundImage READ highlightedBackgroundImage WRITE
                   setHighlightedBackgroundImage)
    Q_PROPERTY(UIImage selectedBackgroundImage READ selectedBackgroundImage WRITE setSelectedBackgroundImage)
    Q_PROPERTY(UIImage disabledBackgroundImage READ disabledBackgroundImage WRITE setDisabledBackgroundImage)
public:
    // A system button takes the tint colour for its title and image, and fades while it is pressed.
    enum ButtonType { Custom, System };
    // Puts the names of the enum into the meta-object, so that the buttonType property can be
    // written with the text "System" as well as with the value. It has to follow the enum.
    Q_ENUM(ButtonType)

    UIButton() : UIButton(QRectF()) {}
    // The default constructor delegates here with an empty rectangle, so set-up that both ways of
    // construction need belongs in this one.
    explicit UIButton(const QRectF& frame);
    static Ref<UIButton> buttonWithType(ButtonType type);

    ButtonType buttonType() const { return type; }
    void setButtonType(ButtonType type);

    // The setters by name end here too, so an override also sees titles that come from a layout
    // file. An override hides the overload with one argument in the subclass, unless a using
    // declaration brings it back.
    virtual void setTitle(const QString& title, State state);
    void setAttributedTitle(const NSAttributedString& title, State state);
    void setTitleColor(const QColor& color, State state);
    // Virtual for the same reason as setTitle: setImage(image), setSelectedImage and their like
    // all pass through this overload, so a subclass has one place to override.
    virtual void setImage(const UIImage& image, State state);
    void setBackgroundImage(const UIImage& image, State state);
    // No field keeps the colour as such, and there is no getter that gives it back.
    void setBackgroundColor(const QColor& color, State state); // a background image of one colour

    // What was set for a state.

    // What is on show.
    QString currentTitle() const { return titles.shown(state()); }
    // Reads a table of its own, apart from the plain titles, so currentTitle() and this getter can
    // answer differently for the same state.
    NSAttributedString currentAttributedTitle() const { return attributedTitles.shown(state()); }
    QColor currentTitleColor() const;
    UIImage currentImage() const { return images.shown(state()); }
    UIImage currentBackgroundImage() const { return backgrounds.shown(state()); }
    // The button keeps its own reference to the label and lends a plain pointer. A caller that
    // needs the label for longer than the button lives must hold a Ref itself.
    UILabel* titleLabel() const { return label.get(); }
    UIImageView* imageView() const { return picture.get(); }

    UIFont font() const;
    void setFont(const UIFont& font);

    // Gives a reference to the field, not a copy. Take a copy first if the old insets are still
    // needed after a call to the setter.
    const UIEdgeInsets& contentEdgeInsets() const { return contentInsets; }
    void setContentEdgeInsets(const UIEdgeInsets& insets);
    const UIEdgeInsets& titleEdgeInsets() const { return titleInsets; }
    void setTitleEdgeInsets(const UIEdgeInsets& insets);
    const UIEdgeInsets& imageEdgeInsets() const { return imageInsets; }
    void setImageEdgeInsets(const UIEdgeInsets& insets);
    // These two are bare fields, also when written as properties, since MEMBER assigns them
    // directly. No code of the button runs on a change, so nothing is drawn anew on that account
    // alone.
    bool adjustsImageWhenHighlighted = true;
    bool adjustsImageWhenDisabled = true;

    // By name, for layout files.
    QString title() const { return titles.own(Normal); }
    // The State argument picks the virtual overload, so this does not call itself.
    void setTitle(const QString& title) { setTitle(title, Normal); }
    NSAttributedString attributeTitle() const { return attributedTitles.own(Normal); }
    void setAttributeTitle(const NSAttributedString& title) { setAttributedTitle(title, Normal); }
    // Qt looks properties up by their text at run time. A new name here must also go into the
    // Q_PROPERTY line and into the layout files that use it; the compiler does not notice a file
    // that still has the old one.
    QString higlightedTitle() const { return titles.own(Highlighted); }
    void setHiglightedTitle(const QString& title) { setTitle(title, Highlighted); }
    QString selectedTitle() const { return titles.own(Selected); }
    void setSelectedTitle(const QString& title) { setTitle(title, Selected); }
    QColor titleColor() const { return titleColors.own(Normal); }
    void setTitleColor(const QColor& color) { setTitleColor(color, Normal); }
    // Answers for Highlighted whatever state the button is in. For the colour of the present state
    // use currentTitleColor().
    QColor highlightedTitleColor() const { return titleColors.own(Highlighted); }
    void setHighlightedTitleColor(const QColor& color) { setTitleColor(color, Highlighted); }
    QColor selectedTitleColor() const { return titleColors.own(Selected); }
    void setSelectedTitleColor(const QColor& color) { setTitleColor(color, Selected); }
    QColor disabledTitleColor() const { return titleColors.own(Disabled); }
    void setDisabledTitleColor(const QColor& color) { setTitleColor(color, Disabled); }
    UIImage image() const { return images.own(Normal); }
    void setImage(const UIImage& image) { setImage(image, Normal); }
    UIImage higlightedImage() const { return images.own(Highlighted); }
    void setHiglightedImage(const UIImage& image) { setImage(image, Highlighted); }
    UIImage selectedImage() const { return images.own(Selected); }
    void setSelectedImage(const UIImage& image) { setImage(image, Selected); }
    UIImage disabledImage() const { return images.own(Disabled); }
    void setDisabledImage(const UIImage& image) { setImage(image, Disabled); }
    UIImage backgroundImage() const { return backgrounds.own(Normal); }
    void setBackgroundImage(const UIImage& image) { setBackgroundImage(image, Normal); }
    UIImage highlightedBackgroundImage() const { return backgrounds.own(Highlighted); }
    void setHighlightedBackgroundImage(const UIImage& image) { setBackgroundImage(image, Highlighted); }
    UIImage selectedBackgroundImage() const { return backgrounds.own(Selected); }
    void setSelectedBackgroundImage(const UIImage& image) { setBackgroundImage(image, Selected); }
    UIImage disabledBackgroundImage() const { return backgrounds.own(Disabled); }
    void setDisabledBackgroundImage(const UIImage& image) { setBackgroundImage(image, Disabled); }

    // For subclasses: where the parts go.
    virtual QRectF contentRectForBounds(const QRectF& bounds) const;
    // Gets the content rectangle rather than the bounds, as does the method for the image, so a
    // subclass can move one part and leave the other to the base class.
    virtual QRectF titleRectForContentRect(const QRectF& contentRect) const;
    virtual QRectF imageRectForContentRect(const QRectF& contentRect) const;

    void drawRect(QPainter& painter, const QRectF& rect) override;
    void layoutSubviews() override;
    QSizeF intrinsicContentSize() const override;
    QSizeF sizeThatFits(const QSizeF& size) const override;
    void tintColorDidChange() override;

protected:
    // The current getters depend on state(), so their answers can change without any setter having
    // run. This override is where the button hears of that.
    void stateChanged() override;

private:
    struct Parts {
        QRectF image;
        QRectF title;
    };
    // Works out both rectangles in one call and, being const, moves no view. The caller has to
    // apply the result.
    Parts place(const QRectF& contentRect) const;
    QSizeF contentSize() const;
    void refresh();
    void changed();

    ButtonType type = Custom;
    // The tables are independent of one another: a state may have a title set for it and no image.
    StateValues<QString> titles;
    StateValues<NSAttributedString> attributedTitles;
    StateValues<QColor> titleColors;
    StateValues<UIImage> images;
    StateValues<UIImage> backgrounds;
    UIEdgeInsets contentInsets, titleInsets, imageInsets;
    Ref<UIImageView> picture;
    Ref<UILabel> label;
};
