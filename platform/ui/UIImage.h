#pragma once

#include <QImage>
#include <QMarginsF>
#include <QPainter>
#include <QSizeF>
#include <QString>

#include <functional>
#include <memory>

// A picture: pixels at a scale, or a drawing that stays sharp at any size, or several shown in turn.
// Copies are cheap. A default-made image is no image.
class UIImage {
    Q_GADGET
    Q_PROPERTY(QSizeF size READ size)
public:
    enum RenderingMode { Automatic, AlwaysOriginal, AlwaysTemplate };
    enum ResizingMode { Tile, Stretch };
    enum Orientation { Up, Down, Left, Right, UpMirrored, DownMirrored, LeftMirrored, RightMirrored };
    using Painter = std::function<void(QPainter&, const QRectF&)>;

    static constexpr double screenScale = 2; // pixels a point

    UIImage() = default;
    // The orientation says how the pixels must be turned to stand upright.
    explicit UIImage(const QImage& pixels, double scale = 1, Orientation orientation = Up);
    // A drawing of this natural size; it is asked to fill a rectangle of any size.
    UIImage(QSizeF size, const Painter& painter);

    // The application's image of this name, from the image map (see ImageMap.h).
    // An unknown name is logged as an error and yields no image; an empty one quietly yields none.
    static UIImage imageNamed(const QString& name);
    static UIImage imageWithContentsOfFile(const QString& path);
    static UIImage imageWithData(const QByteArray& data, double scale = 1); // a GIF becomes an animated image
    static UIImage animatedImage(const QList<UIImage>& images, double duration);
    // Paints a new image; the painter works in points.
    static UIImage draw(QSizeF size, const std::function<void(QPainter&)>& paint, double scale = screenScale,
                        bool opaque = false);

    QSizeF size() const; // in points
    double scale() const;
    QImage pixels() const; // at scale(), not turned
    Orientation orientation() const;
    bool hasAlpha() const;

    const QList<UIImage>& images() const; // the pictures of an animated image
    double duration() const;              // seconds for all of them

    RenderingMode renderingMode() const;
    UIImage imageWithRenderingMode(RenderingMode mode) const;

    // Stretches (or tiles) its middle and keeps the borders.
    QMarginsF capInsets() const;
    ResizingMode resizingMode() const;
    UIImage resizableImageWithCapInsets(const QMarginsF& insets, ResizingMode mode = Tile) const;
    UIImage stretchableImage(double leftCapWidth, double topCapHeight) const;

    // Fills the rectangle. A template takes the tint's colour.
    void drawInRect(QPainter& painter, const QRectF& rect, const QColor& tint = {}) const;
    void drawAtPoint(QPainter& painter, const QPointF& point) const;

    QByteArray pngData() const;
    QByteArray jpegData(double quality) const; // from 0 to 1

    bool isNull() const { return !content; }
    explicit operator bool() const { return content != nullptr; }
    friend bool operator==(const UIImage&, const UIImage&) = default;

private:
    struct Content;
    struct Appearance {
        RenderingMode renderingMode = Automatic;
        QMarginsF capInsets;
        ResizingMode resizingMode = Stretch;
        bool resizable = false;
        friend bool operator==(const Appearance&, const Appearance&) = default;
    };

    void drawNinePatch(QPainter& painter, const QRectF& place) const;
    void drawPlain(QPainter& painter, const QRectF& place) const;

    std::shared_ptr<const Content> content;
    Appearance look;
};
