#pragma once

#include <QString>

namespace standin {
// The people of the seed, by their ids in `users`. A public id is the id as a text.
namespace People {
constexpr qint64 lin = 1001;   // 林晚晴, f: the first account; novels and essays, many books and bells
constexpr qint64 zhou = 1002;  // 周远山, m: the second account; history, few books and bells
constexpr qint64 shen = 1003;  // 沈书瑶, f: knows 红楼梦 by heart; a bar master with a channel
constexpr qint64 gu = 1004;    // 顾南舟, m: detective stories; a bar master
constexpr qint64 su = 1005;    // 苏小满, f: a student; serials and comics
constexpr qint64 chen = 1006;  // 陈砚秋, m: a retired teacher; the classics; a bar master with a channel
constexpr qint64 ye = 1007;    // 叶知秋, f: poetry
constexpr qint64 lu = 1008;    // 陆星河, m: science and adventure
constexpr qint64 tang = 1009;  // 唐果果, f: reads with her child
constexpr qint64 han = 1010;   // 韩牧野, m: travels, foreign novels
constexpr qint64 jiang = 1011; // 江月白, f: an editor; a channel
constexpr qint64 xu = 1012;    // 许一诺, m: new here

constexpr qint64 all[] = {lin, zhou, shen, gu, su, chen, ye, lu, tang, han, jiang, xu};
}

struct Credentials {
    QString account;
    QString password;
};
Credentials credentialsOf(qint64 person); // with which somebody of the seed signs in
}
