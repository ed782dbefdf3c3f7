#pragma once

#include "engine/css/PageStyle.h"

#include <atomic>
#include <mutex>
#include <string>

namespace engine {

class IResourceReader;

// What the program sets for all documents.
class Settings {
public:
    static Settings& getInstance();

    // The program's, which changes it on one thread at a time. What it changes holds from applyPageStyle on.
    PageStyle& getPageStyle() { return pageStyle; }
    void applyPageStyle();
    // At once.
    void setColors(int background, int foreground);
    // What documents are laid out with: never half of a change. The version tells old layouts from new ones.
    PageStyle getAppliedPageStyle() const;
    int getPageStyleVersion() const { return pageStyleVersion; }
    // Whether labels answer their alternate style.
    bool isAlternateStyleMode() const { return alternateStyleMode; }

    // The program's, not owned; null until it installs one.
    IResourceReader* getResourceReader() const { return resourceReader; }
    void setResourceReader(IResourceReader* reader) { resourceReader = reader; }
    // The folder that holds the icons of form controls.
    const std::string& getResourceFolder() const { return resourceFolder; }
    void setResourceFolder(std::string folder) { resourceFolder = std::move(folder); }

    // Whether text shows in traditional characters.
    bool isBig5EncodingEnabled() const { return big5Encoding; }
    void setBig5EncodingEnabled(bool enabled) { big5Encoding = enabled; }

private:
    PageStyle pageStyle;
    mutable std::mutex appliedMutex; // guards the applied style
    PageStyle appliedPageStyle;
    std::atomic<int> pageStyleVersion = 0;
    std::atomic<bool> alternateStyleMode = false;
    std::atomic<IResourceReader*> resourceReader = nullptr;
    std::atomic<bool> big5Encoding = false;
    std::string resourceFolder;
};

}
