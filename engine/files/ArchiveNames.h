#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// What archives of older programs may have written their entries' names in: the encoding of the system they
/// ran on, which they don't tell.
inline constexpr const char* systemEncodings[] = {"GB18030", "WINDOWS-1252", "CP850",    "BIG5",
                                                  "CP866",   "WINDOWS-1251", "SHIFT_JIS"};

/// The likeliest of them for the names of one archive.
const char* findNameEncoding(const std::vector<std::string_view>& names);

/// By which an entry is found, whatever the case of its name, its slashes, and how its accents are put
/// together.
std::string entryKey(std::string_view name);

/// The same for a name that isn't UTF-8.
std::string writtenKey(std::string_view name);

}
