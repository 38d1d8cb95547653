/*
 * Turns the command line into Driver::Options, then passes each non-empty line of standard input
 * to one Driver and prints its answer, until the driver has finished or the input ends.
 */
#include "driver/Driver.h"

#include <cstdio>
#include <filesystem>
#include <iostream>
#include <string_view>

namespace {

int usage() {
    std::cerr << "driver [--assets DIR] [--writable DIR] [--size WxH] [--blind]\n"
                 "Reads one command a line; docs/driver.md lists them.\n";
    return 2;
}

} // namespace

int main(int count, char **words) {
    Driver::Options options;
    // Unless --assets says otherwise, resources are looked for beside the program, wherever it is
    // started from.
    options.assets = (std::filesystem::absolute(words[0]).parent_path() / "Resources").string();
    for (int i = 1; i < count; ++i) {
        const std::string_view option = words[i];
        if (option == "--blind") {
            options.blind = true;
            continue;
        }
        // Options other than --blind need a value, so one at the very end is a usage error.
        if (i + 1 == count) return usage();
        const char *value = words[++i];
        int width = 0, height = 0;
        if (option == "--assets")
            options.assets = value;
        else if (option == "--writable")
            options.writable = value;
        else if (option == "--size" && std::sscanf(value, "%dx%d", &width, &height) == 2 && width > 0 && height > 0 &&
                 width <= 8192 && height <= 8192)
            options.screen = {static_cast<float>(width), static_cast<float>(height)};
        else
            return usage();
    }
    Driver driver(options);
    std::string line;
    // finished() is asked before reading, so that no further line is awaited after the end. Each
    // answer is flushed, for a caller at the other end of a pipe may wait for it.
    while (!driver.finished() && std::getline(std::cin, line))
        if (!line.empty()) std::cout << driver.run(line) << std::endl;
    return 0;
}
