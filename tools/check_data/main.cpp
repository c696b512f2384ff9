// Checks the game's data in the folder `data`:
//
//   check_data          whether everything is there that something names, in every language
//   check_data 100      and whether a hundred new players win the whole campaign

#include <cstdlib>

#include "check_data/plays.h"
#include "check_data/references.h"
#include "core/saved_classes.h"
#include "core/session/session.h"
#include "lib/pak.h"
#include "skins.h"
#include "temporary_folder.h"

namespace {

using namespace zarno;
using namespace zarno::game;

void check(const std::string& language, std::uint32_t num_players, Problems& problems) {
  const Skins skins(language);
  for (const std::string group : {"Init", "Common"}) vantel::skin().load_resources(group);
  const TemporaryFolder folder;
  core::ProfilesList profiles(folder / "profiles.dat");
  core::Session session(profiles, folder.path() + "/");
  session.objs_data_reader().read(true);
  profiles.add(std::make_shared<core::Profile>("Ann"));
  session.log_in(profiles.find("Ann"));
  check_references(session, language, problems);
  for (std::uint32_t seed = 1; seed <= num_players; ++seed) play_campaign(session, seed, problems);
}

}  // namespace

int main(int argc, char** argv) {
  try {
    core::register_saved_classes();
    Plim::LookupPakInterface().MountArchive("main.pak");
    Problems problems;
    for (const std::string language : {"en", "de"})
      check(language, argc > 1 ? std::strtoul(argv[1], nullptr, 10) : 0, problems);
    std::cout << (problems.size() ? std::to_string(problems.size()) + " problems\n" : "All is well\n");
    return problems.size() ? 1 : 0;
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
