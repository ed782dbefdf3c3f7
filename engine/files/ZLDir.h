#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

/// A folder on disk or the entries of an archive.
class ZLDir {
public:
    explicit ZLDir(std::string path);
    virtual ~ZLDir() = default;

    const std::string& path() const { return folder; }
    bool isRoot() const;

    /// The path of the item with this name; ".." names the folder above.
    std::string itemPath(const std::string& name) const;

    /// The names of the files in it: no folders.
    virtual std::vector<std::string> listFiles(bool followLinks) const = 0;

protected:
    virtual char separator() const = 0;

private:
    std::string folder;
};

class ZLUnixFSDir : public ZLDir {
public:
    using ZLDir::ZLDir;
    std::vector<std::string> listFiles(bool followLinks) const override;

protected:
    char separator() const override { return '/'; }
};

class ZLZipDir : public ZLDir {
public:
    using ZLDir::ZLDir;
    std::vector<std::string> listFiles(bool followLinks) const override;

protected:
    char separator() const override { return ':'; }
};

}
