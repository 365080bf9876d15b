#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "engine/files.h"

int main(int argc, char** argv) {
    // Freed memory stays with the process: else each round measures the system's work of handing out pages.
    mallopt(M_TRIM_THRESHOLD, 2'000'000'000);
    mallopt(M_TOP_PAD, 200'000'000);
    mallopt(M_MMAP_THRESHOLD, 1'000'000'000);
    // Every run begins with the first settings, and leaves the player's own alone.
    const auto home = std::filesystem::temp_directory_path() / ("client-bench-" + std::to_string(getpid()));
    Files::setUserPath(home.string());
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    std::filesystem::remove_all(home);
}
