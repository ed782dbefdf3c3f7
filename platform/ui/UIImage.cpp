/*
 * Holds pictures, whether made of pixels, painted on demand or animated, and draws them sharply at
 * the size they take on the device. Copies of an image share one Content, while the look
 * (rendering mode, caps, resizing) belongs to each copy, so the methods that change it return a
 * new image. drawInRect() is the centre of drawing: it tints templates by way of a temporary image
 * and hands the rest to drawPlain() or drawNinePatch(). Both of these can take their pixels from
 * Content::sharpAt(), which remembers the last size asked for.
 */
#include "platform/ui/UIImage.h"

#include "platform/core/Log.h"
#include "platform/core/PictureReader.h"
#include "platform/ui/drawing/ImageMap.h"
#include "platform/ui/drawing/Pixels.h"

#include <QBuffer>
#include <QFileInfo>

#include <array>

// What copies of an image share. Either painter or pixels supplies the picture; size is in points
// and already upright, while pixels are stored as they came.
struct UIImage::Content {
    QImage pixels;
    double scale = 1;
    Orientation orientation = Up;
    QSizeF size;
    Painter painter;
    QList<UIImage> images;
    double duration = 0;

    // The picture in exactly this many pixels; the last answer is kept, since views draw at one size.
    QImage sharpAt(QSize wanted) const {
        // The lock guards the kept picture and is held while the painter runs, so a painter must
        // not ask for the pixels of the image it is painting.
        std::lock_guard lock(mutex);
        if (sharp.size() != wanted) sharp = painter ? paintedAt(wanted) : scaledTo(wanted);
        return sharp;
    }

private:
    QImage paintedAt(QSize wanted) const {
        QImage image(wanted, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QPainter target(&image);
        target.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        // The painter works in points: a size of 20 x 10 wanted in 40 x 20 pixels is painted at a
        // scale of 2.
        target.scale(wanted.width() / size.width(), wanted.height() / size.height());
        painter(target, {{}, size});
        return image;
    }

    QImage scaledTo(QSize wanted) const {
        const QImage upright = orientation == Up ? pixels : pixels.transformed(turn());
        // A picture that already fits is returned as it is, which saves a needless smoothing.
        if (upright.size() == wanted) return upright;
        return upright.scaled(wanted, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    }

    QTransform turn() const {
        QTransform transform;
        if (orientation == Down || orientation == DownMirrored) transform.rotate(180);
        if (orientation == Left || orientation == LeftMirrored) transform.rotate(-90);
        if (orientation == Right || orientation == RightMirrored) transform.rotate(90);
        // Counts on the mirrored orientations coming after the plain ones in the enum. QTransform
        // applies the last operation first, so the picture is mirrored and then turned.
        if (orientation >= UpMirrored) transform.scale(-1, 1);
        return transform;
    }

    mutable std::mutex mutex;
    mutable QImage sharp;
};

namespace {
bool liesOnItsSide(UIImage::Orientation orientation) {
    return orientation == UIImage::Left || orientation == UIImage::Right ||
           orientation == UIImage::LeftMirrored || orientation == UIImage::RightMirrored;
}

UIImage read(PictureReader& reader, double scale) {
    const int count = reader.supportsAnimation() ? reader.imageCount() : 1;
    QImage image = reader.read();
    if (image.isNull()) return {};
    // A file of 1 KB can hold a hundred pictures of the largest size; such a one stands still.
    constexpr qint64 mostPixels = 32'000'000;
    // The product is made in 64 bits, so it cannot overflow an int. With 1000 x 1000 pixels, 32
    // pictures are still animated and 33 are not.
    if (count < 2 || qint64(image.width()) * image.height() * count > mostPixels)
        return UIImage(image, scale);
    QList<UIImage> images;
    int milliseconds = 0;
    constexpr int mostImages = 300;
    // The first picture is already read, so the loop begins with it. It ends at the first one that
    // cannot be read, even if the file promised more.
    for (; !image.isNull() && images.size() < mostImages; image = reader.read()) {
        images.append(UIImage(image, scale));
        // Delays of 10 ms or less count as 100 ms: pictures with 0, 10 and 50 last 250 ms
        // together.
        milliseconds += reader.nextImageDelay() > 10 ? reader.nextImageDelay() : 100;
    }
    return UIImage::animatedImage(images, milliseconds / 1000.0);
}
}

UIImage::UIImage(const QImage& pixels, double scale, Orientation orientation) {
    // Without pixels the image stays empty: content is null, and the accessors answer with
    // defaults.
    if (pixels.isNull()) return;
    auto made = std::make_shared<Content>();
    made->pixels = pixels;
    // Scale is kept separately; a ratio left in the pixels would make QPainter count it a second
    // time.
    made->pixels.setDevicePixelRatio(1);
    made->scale = scale;
    made->orientation = orientation;
    made->size = QSizeF(pixels.size()) / scale;
    // 200 x 100 pixels at scale 2 are 100 x 50 points, and 50 x 100 when the picture lies on its
    // side.
    if (liesOnItsSide(orientation)) made->size.transpose();
    content = made;
}

UIImage::UIImage(QSizeF size, const Painter& painter) {
    auto made = std::make_shared<Content>();
    made->size = size;
    made->scale = screenScale;
    // Nothing is painted yet; that happens when pixels of some size are first needed.
    made->painter = painter;
    content = made;
}

UIImage UIImage::imageNamed(const QString& name) {
    if (name.isEmpty()) return {};
    const UIImage image = ImageMap::shared().image(name);
    // An empty name counts as "no image" and is passed over silently above; a name that finds
    // nothing is logged.
    if (!image) LogError("load image failed. %1", name);
    return image;
}

UIImage UIImage::imageWithContentsOfFile(const QString& path) {
    if (!QFileInfo::exists(path)) {
        LogInfo("image not exist. %1", path);
        return {};
    }
    PictureReader reader(path);
    const QString base = QFileInfo(path).completeBaseName();
    return read(reader, base.endsWith("@2x") ? 2 : base.endsWith("@3x") ? 3 : 1);
}

UIImage UIImage::imageWithData(const QByteArray& data, double scale) {
    QBuffer buffer;
    buffer.setData(data);
    PictureReader reader(&buffer);
    return read(reader, scale);
}

UIImage UIImage::animatedImage(const QList<UIImage>& images, double duration) {
    if (images.isEmpty()) return {};
    auto made = std::make_shared<Content>();
    // The first picture stands for the whole wherever the animation is drawn as a still image.
    made->pixels = images.first().pixels();
    made->scale = images.first().scale();
    made->size = images.first().size();
    made->images = images;
    made->duration = duration;
    UIImage image;
    image.content = made;
    return image;
}

UIImage UIImage::draw(QSizeF size, const std::function<void(QPainter&)>& paint, double scale, bool opaque) {
    // Rounded up so that no part of a pixel is cut off: a width of 10.3 at scale 2 becomes 21
    // pixels, and the image is then 10.5 points wide.
    const QSize inPixels(qCeil(size.width() * scale), qCeil(size.height() * scale));
    if (inPixels.isEmpty()) return {};
    QImage image(inPixels, opaque ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
    image.fill(opaque ? Qt::black : Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.scale(scale, scale);
    paint(painter);
    // The painter has to let go of the image before it is handed on.
    painter.end();
    return UIImage(image, scale);
}

QSizeF UIImage::size() const { return content ? content->size : QSizeF(0, 0); }
double UIImage::scale() const { return content ? content->scale : 1; }
UIImage::Orientation UIImage::orientation() const { return content ? content->orientation : Up; }

QImage UIImage::pixels() const {
    if (!content) return {};
    // A painted image has no pixels of its own and is rendered at its natural size, which replaces
    // the picture kept for another size.
    return content->painter ? content->sharpAt((content->size * content->scale).toSize()) : content->pixels;
}

// What a painter will leave clear cannot be known beforehand, so such an image counts as having
// alpha.
bool UIImage::hasAlpha() const { return content && (content->painter || content->pixels.hasAlphaChannel()); }

const QList<UIImage>& UIImage::images() const {
    static const QList<UIImage> none;
    return content ? content->images : none;
}

double UIImage::duration() const { return content ? content->duration : 0; }

UIImage::RenderingMode UIImage::renderingMode() const { return look.renderingMode; }

UIImage UIImage::imageWithRenderingMode(RenderingMode mode) const {
    UIImage image = *this;
    image.look.renderingMode = mode;
    return image;
}

QMarginsF UIImage::capInsets() const { return look.capInsets; }
UIImage::ResizingMode UIImage::resizingMode() const { return look.resizingMode; }

UIImage UIImage::resizableImageWithCapInsets(const QMarginsF& insets, ResizingMode mode) const {
    UIImage image = *this;
    image.look.capInsets = insets;
    image.look.resizingMode = mode;
    image.look.resizable = true;
    return image;
}

// One point in the middle is stretched; a cap of 0 stretches the whole side.
UIImage UIImage::stretchableImage(double leftCapWidth, double topCapHeight) const {
    // An image 30 wide with a left cap of 10 gets a right cap of 19, which leaves the point from
    // 10 to 11 to stretch.
    const double right = leftCapWidth > 0 ? qMax(0.0, size().width() - leftCapWidth - 1) : 0;
    const double bottom = topCapHeight > 0 ? qMax(0.0, size().height() - topCapHeight - 1) : 0;
    return resizableImageWithCapInsets({leftCapWidth, topCapHeight, right, bottom}, Stretch);
}

void UIImage::drawInRect(QPainter& painter, const QRectF& rect, const QColor& tint) const {
    if (!content || rect.isEmpty()) return;
    if (look.renderingMode == AlwaysTemplate && tint.isValid()) {
        const QTransform toDevice = painter.deviceTransform();
        const QRectF whole = onPixels(rect, toDevice);
        // Under a turned painter the mapped rectangle would be the larger box around it, so the
        // size comes from the area's scale: a determinant of 4 means twice the length.
        const QSizeF onDevice = isUpright(toDevice)
                                    ? toDevice.mapRect(whole).size()
                                    : whole.size() * std::sqrt(std::abs(toDevice.determinant()));
        // At least one pixel each way, because draw() gives no image for an empty size.
        const QSizeF pixels = onDevice.toSize().expandedTo({1, 1});
        const UIImage tinted = draw(
            pixels,
            [&](QPainter& target) {
                const QRectF all({}, pixels);
                // Drawn as an original, or this call would come back to the template branch
                // without end.
                imageWithRenderingMode(AlwaysOriginal).drawInRect(target, all);
                // SourceIn keeps the tint only where the picture has been drawn, in the strength
                // of its alpha.
                target.setCompositionMode(QPainter::CompositionMode_SourceIn);
                target.fillRect(all, tint);
            },
            1);
        tinted.drawInRect(painter, whole);
        return;
    }
    painter.save();
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    if (look.resizable && !look.capInsets.isNull())
        drawNinePatch(painter, rect);
    else
        drawPlain(painter, rect);
    painter.restore();
}

void UIImage::drawAtPoint(QPainter& painter, const QPointF& point) const {
    drawInRect(painter, {point, size()});
}

void UIImage::drawPlain(QPainter& painter, const QRectF& place) const {
    const QRectF rect = onPixels(place, painter.deviceTransform());
    // Only the size matters here, so the rectangle is mapped from the origin.
    const QSizeF onDevice = painter.deviceTransform().mapRect(QRectF({}, rect.size())).size();
    const QSize wanted(qRound(onDevice.width()), qRound(onDevice.height()));
    const bool turned = painter.transform().type() > QTransform::TxScale;
    // A picture made of pixels gains nothing from a larger kept copy, so the painter enlarges it.
    // One with a painter is painted anew at the larger size and stays sharp.
    const bool enlarged =
        !content->painter && orientation() == Up && wanted.width() > content->pixels.width();
    if (turned || enlarged || wanted.isEmpty() || wanted.width() > 4096 || wanted.height() > 4096)
        painter.drawImage(rect, pixels());
    else
        painter.drawImage(rect, content->sharpAt(wanted));
}

namespace {
// Two parts that met within a pixel would leave a seam there.
QPointF onWholePixels(const QPainter& painter, const QPointF& point) {
    const QTransform toDevice = painter.deviceTransform();
    // On a turned surface the edges do not follow the pixel grid, so rounding would only shift the
    // point.
    if (!isUpright(toDevice)) return point;
    const QPointF device = toDevice.map(point);
    return toDevice.inverted().map(QPointF(nearestPixel(device.x()), nearestPixel(device.y())));
}

// Where the first end, the middle and the last end of one side begin, in pixels. The middle may be only a
// point long, but fills the most, and keeps a pixel in a small window, too.
std::array<double, 4> partsOf(int pixels, double first, double last, double length, double scale) {
    double middle = std::round(first * scale), end = pixels - std::round(last * scale);
    // Rounding can eat up a narrow middle: 20 points with caps of 10 and 9 at scale 0.5 give 10
    // pixels with middle and end both at 5. The end then moves to 6. Caps that fill the whole
    // length leave the middle empty on purpose.
    if (end <= middle && first + last < length) {
        middle = std::clamp(middle, 0.0, pixels - 1.0);
        end = middle + 1;
    }
    return {0, middle, end, double(pixels)};
}
}

void UIImage::drawNinePatch(QPainter& painter, const QRectF& place) const {
    const QTransform toDevice = painter.deviceTransform();
    const QRectF rect = onPixels(place, toDevice);
    // Shrunk while it is drawn, each part would fade at its edges.
    const double deviceScale = std::sqrt(std::abs(toDevice.determinant()));
    const bool isShrunk = deviceScale > 0 && deviceScale < scale();
    // The picture is shrunk once as a whole, to one pixel for each device pixel, and cut up
    // afterwards.
    const QImage source = isShrunk ? content->sharpAt((size() * deviceScale).toSize()) : pixels();
    const QMarginsF caps = look.capInsets;
    // Caps wider than the target shrink together: 10 + 10 in a width of 10 are halved to 5 each.
    // The tiny minimum avoids dividing by zero when both caps are 0.
    const double shrinkX = qMin(1.0, rect.width() / qMax(1e-6, caps.left() + caps.right()));
    const double shrinkY = qMin(1.0, rect.height() / qMax(1e-6, caps.top() + caps.bottom()));
    // Pixels of the source for each point, which must match the source chosen above.
    const double s = isShrunk ? deviceScale : scale();
    const auto fromX = partsOf(source.width(), caps.left(), caps.right(), size().width(), s);
    const auto fromY = partsOf(source.height(), caps.top(), caps.bottom(), size().height(), s);
    // Neighbouring parts share these two inner corners, so both must be rounded before the parts
    // are laid out.
    const QPointF start =
        onWholePixels(painter, rect.topLeft() + QPointF(caps.left() * shrinkX, caps.top() * shrinkY));
    const QPointF end =
        onWholePixels(painter, rect.bottomRight() - QPointF(caps.right() * shrinkX, caps.bottom() * shrinkY));
    const double toX[] = {rect.left(), start.x(), end.x(), rect.right()};
    const double toY[] = {rect.top(), start.y(), end.y(), rect.bottom()};
    for (int row = 0; row < 3; row++) {
        for (int column = 0; column < 3; column++) {
            const QRectF from(QPointF(fromX[column], fromY[row]), QPointF(fromX[column + 1], fromY[row + 1]));
            const QRectF to(QPointF(toX[column], toY[row]), QPointF(toX[column + 1], toY[row + 1]));
            // A cap of 0 makes an empty row or column, and so does a target that the caps fill
            // completely.
            if (from.isEmpty() || to.isEmpty()) continue;
            if (look.resizingMode == Stretch) {
                painter.drawImage(to, source, from);
                continue;
            }
            QBrush tiles(source.copy(from.toRect()));
            // The pattern starts at the part's own corner instead of the painter's origin, and 1 /
            // s turns pixels back into points: a tile of 8 pixels at 2 pixels a point repeats
            // every 4 points.
            tiles.setTransform(QTransform::fromTranslate(to.x(), to.y()).scale(1 / s, 1 / s));
            painter.fillRect(to, tiles);
        }
    }
}

namespace {
QByteArray encoded(const QImage& image, const char* format, int quality) {
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, format, quality);
    return buffer.data();
}
}

// A quality of -1 leaves the choice to Qt.
QByteArray UIImage::pngData() const { return encoded(pixels(), "PNG", -1); }

// It knows no clear colour, and would show black there.
QByteArray UIImage::jpegData(double quality) const {
    QImage opaque = pixels();
    if (opaque.hasAlphaChannel()) {
        opaque = QImage(opaque.size(), QImage::Format_RGB32);
        opaque.fill(Qt::white);
        // The painter is a temporary that ends with this statement, so the picture is finished
        // before it is encoded.
        QPainter(&opaque).drawImage(opaque.rect(), pixels());
    }
    // Quality runs from 0 to 1 and becomes Qt's 0 to 100: 0.8 is 80, and values outside are held
    // at the ends.
    return encoded(opaque, "JPEG", qBound(0, qRound(quality * 100), 100));
}

#include "moc_UIImage.cpp"
