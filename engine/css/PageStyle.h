#pragma once

#include <string>

namespace engine {

// The page's size, margins, type size and colours as the reader has set them.
// The type size follows from the number of characters that fill a line exactly; what is left over of the
// width goes to the side margins.
class PageStyle {
public:
    void setScreenWidth(int width);
    void setScreenHeight(int height);
    void setMarginTop(float margin);
    void setMarginBottom(float margin);
    void setMarginHorizontal(float margin);
    void setNumberOfCharsOneLine(int count);
    void setDefaultNumberOfCharsOneLine(int count) { defaultCharsPerLine = count; }
    // How many pixels of the page one pixel of a picture takes: more on a screen with finer ones.
    void setPictureScale(float scale) { pictureScale = scale; }
    void setVerticalSpaceFactor(float factor) { verticalSpaceFactor = factor; }
    // 0xRRGGBB each, or -1 for the book's own colour.
    void setColors(int background, int foreground);
    void setCSSFilePath(const char* path);
    void setCSSPathLocked(bool locked) { cssPathLocked = locked; }
    void setAlternateStyleMode(bool alternate) { alternateStyleMode = alternate; }

    int getScreenWidth() const { return screenWidth; }
    int getScreenHeight() const { return screenHeight; }
    float getMarginTop() const { return marginTop; }
    float getMarginBottom() const { return marginBottom; }
    // The margin on each side that goes with the last computed font size.
    float getMarginHorizontal() const { return marginHorizontal; }
    int getNumberOfCharsOneLine() const { return charsPerLine; }
    float getPictureScale() const { return pictureScale; }
    float getVerticalSpaceFactor() const { return verticalSpaceFactor; }
    int getBackgroundColor() const { return backgroundColor; }
    int getForegroundColor() const { return foregroundColor; }
    const char* getCSSFilePath() const { return cssFilePath.c_str(); }
    bool isAlternateStyleMode() const { return alternateStyleMode; }

    int getContentWidth() const;
    int getContentHeight() const;

    // Settles the side margins too, after a change of the page.
    float getFontSize();
    // Computed once: a size that stays the same while the reader changes theirs.
    float getDefaultFontSize();

private:
    struct LineFit {
        float fontSize;
        float margin;
    };
    LineFit fitLine(int chars) const;
    template <class T>
    void change(T& field, T value);

    int screenWidth = 480;
    int screenHeight = 800;
    float marginTop = 10;
    float marginBottom = 10;
    float marginHorizontal = 10;
    float requestedMarginHorizontal = 10;
    float verticalSpaceFactor = 1;
    float pictureScale = 1;
    int charsPerLine = 15;
    int defaultCharsPerLine = 15;
    std::string cssFilePath;
    int backgroundColor = -1;
    int foregroundColor = -1;
    bool changed = false;
    bool cssPathLocked = false;
    float fontSizeCache = -1;
    float defaultFontSizeCache = -1;
    bool alternateStyleMode = false;
};

}
