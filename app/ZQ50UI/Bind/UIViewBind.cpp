/*
 * Fills views from a model by the template attached to each of them. On first use a label's or
 * button's own text is taken as its template and kept, since the filled-in text replaces it on
 * screen. updateWithModel has the template parsed and sends each property to the default handling
 * of the view's class, to setVisible or to the property of that name. Pictures take a longer way:
 * a cover waits until its view has a size, and the view's first image is kept as the placeholder.
 */
#include "app/ZQ50UI/Bind/UIViewBind.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/NSString/Path.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UISwitch.h"

namespace {
const QByteArray contentKey = "content";
const QByteArray asAttributedKey = "contentAsAttributedString";
const QByteArray placeholderKey = "placeholdImage";
const QByteArray visibleKey = "visible";
const QByteArray awaitedCoverKey = "awaitedCover";

bool isAttributed(const QVariant& content) {
    return content.metaType() == QMetaType::fromType<NSAttributedString>();
}

// The text that a view was drawn with.
QVariant drawnContent(const UIView* view) {
    if (auto label = qobject_cast<const UILabel*>(view)) {
        // The attributed text counts only when it was asked for with setContentAsAttributedString.
        // That has to happen before the template is first read, for content() keeps what it gets
        // here.
        if (label->attached(asAttributedKey).toBool() && !label->attributedText().isEmpty())
            return QVariant::fromValue(label->attributedText());
        return label->text();
    }
    if (auto button = qobject_cast<const UIButton*>(view)) {
        if (!button->attributeTitle().isEmpty()) return QVariant::fromValue(button->attributeTitle());
        return button->title();
    }
    return {};
}

QString textFor(const UIBProperty& property) {
    return UIBTemplate::stringWithPlaceholders(property.placeholders, property.content.toString());
}

NSAttributedString attributedTextFor(const UIBProperty& property) {
    return UIBTemplate::attributeStringWithPlaceholders(property.placeholders,
                                                        property.content.value<NSAttributedString>());
}

// In the size of the view, which it may only get with the next layout.
void loadCover(UIImageView* view) {
    const QString address = view->attached(awaitedCoverKey).toString();
    // Without a size the address stays attached, and the next change of geometry tries again.
    if (address.isEmpty() || view->size().isEmpty()) return;
    // Cleared before loading, so that later changes of geometry don't load the same cover again.
    view->attach(awaitedCoverKey, "");
    view->setImageWithURL(ImageURLFormatter::formatBookCoverURL(address, view->size()), placeholdImage(view));
}

void awaitCover(UIImageView* view, const QString& address) {
    // The attached value is missing only before the first call, so a view that is filled many
    // times still gets a single connection. It ends with the view.
    if (!view->attached(awaitedCoverKey).isValid())
        QObject::connect(view, &UIView::geometryChanged, view, [view] { loadCover(view); });
    view->attach(awaitedCoverKey, address);
    loadCover(view);
}

void showPicture(UIImageView* view, const QString& picture) {
    const bool isCover = ImageURLFormatter::isCoverURL(picture);
    // A reused view may still be loading the picture of its former model, which would otherwise
    // arrive later and cover the new one.
    view->cancelCurrentImageLoad();
    // On the first call this also records the image from the layout as the placeholder, so it must
    // come before any picture is set.
    view->setImage(placeholdImage(view));
    // For anything but a cover this clears the address still waiting from an earlier model, or the
    // next layout would bring that cover back.
    awaitCover(view, isCover ? picture : "");
    if (picture.isEmpty() || isCover) return;
    if (picture.startsWith("http://") || picture.startsWith("https://"))
        view->setImageWithURL(picture, placeholdImage(view));
    else if (picture.startsWith('/'))
        view->setImage(UIImage::imageWithContentsOfFile(picture));
    else // a preset book names its cover with the ending of its file
        view->setImage(UIImage::imageNamed(picture.endsWith(".svg") ? fileName(picture) : picture));
}
}

QVariant content(UIView* view) {
    QVariant content = view->attached(contentKey);
    // Once a template is attached, the view's text is not read again. After the first update it
    // holds values and has no braces left.
    if (content.isValid()) return content;
    content = drawnContent(view);
    if (content.isValid()) view->attach(contentKey, content);
    return content;
}

void setContent(UIView* view, const QVariant& content) { view->attach(contentKey, content); }

void setContentAsAttributedString(UIView* label, bool asAttributedString) {
    label->attach(asAttributedKey, asAttributedString);
}

void updateWithModel(UIView* view, const QVariant& model) {
    const auto properties = UIBTemplate::parseTemplate(content(view), model);
    for (auto property = properties.begin(); property != properties.end(); property++) {
        // A named property gets the raw value of its placeholder, not the text around it.
        // "visible" goes apart, as it is kept as an attachment and shown through the opposite
        // property, hidden.
        if (property.key() == UIBTemplate::defaultProperty)
            setDefaultPropertyValue(view, *property);
        else if (property.key() == visibleKey)
            setVisible(view, truthOf(valueForProperty(*property)));
        else
            view->setValueForKey(valueForProperty(*property), property.key());
    }
}

UIImage placeholdImage(UIImageView* view) {
    // Taken at the first request, whoever makes it. A picture set before that would become the
    // placeholder.
    if (!view->attached(placeholderKey).isValid()) setPlaceholdImage(view, view->image());
    return view->attached(placeholderKey).value<UIImage>();
}

void setPlaceholdImage(UIImageView* view, const UIImage& image) {
    view->attach(placeholderKey, QVariant::fromValue(image));
}

// Tells what setVisible was last given, not whether the view is hidden: a view that shows from the
// start still answers false.
bool visible(const UIView* view) { return view->attached(visibleKey).toBool(); }

// Both are set together, so that visible() agrees with what is on screen as long as nobody calls
// setHidden directly.
void setVisible(UIView* view, bool visible) {
    view->attach(visibleKey, visible);
    view->setHidden(!visible);
}

void setDefaultPropertyValue(UIView* view, const UIBProperty& property) {
    const bool attributed = isAttributed(property.content);
    // Asked first, so that a label or button class that is also a UIBindable decides for itself. A
    // view of none of these classes ignores the value.
    if (auto bindable = dynamic_cast<UIBindable*>(view))
        bindable->setDefaultPropertyValue(property);
    else if (auto label = qobject_cast<UILabel*>(view))
        attributed ? label->setAttributedText(attributedTextFor(property))
                   : label->setText(textFor(property));
    else if (auto button = qobject_cast<UIButton*>(view))
        attributed ? button->setAttributeTitle(attributedTextFor(property))
                   : button->setTitle(textFor(property));
    else if (auto picture = qobject_cast<UIImageView*>(view))
        showPicture(picture, textFor(property));
    else if (auto onOff = qobject_cast<UISwitch*>(view))
        onOff->setOn(truthOf(valueForProperty(property)));
}
