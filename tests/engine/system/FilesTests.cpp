/*
 * Exercises the file functions on a real file system, inside the folder that TOLVAREN_DATA names.
 * That variable must be set before the tests run, because its value goes straight into a string.
 * The first test covers contents, listing and broken links, the second what a replacement keeps of
 * links, owners and rights, and the third how the data folder is chosen from the environment. The
 * last one changes variables the others depend on and puts TOLVAREN_DATA back at its end.
 */
#include "engine/App.h"
#include "engine/system/Files.h"

#include <doctest/doctest.h>

#include <array>
#include <chrono>
#include <cstdlib>
#include <filesystem>

#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

using engine::Files;

TEST_CASE("files: replaced whole, copied once, listed by pattern") {
	const std::string folder = std::string(std::getenv("TOLVAREN_DATA")) + "/files/inner";
	// A folder that does not exist lists as empty and is no error.
	CHECK(Files::List(folder, "*").empty());
	Files::MakeFolder(folder);
	// The space and brackets would mean something else if a path were ever read as a pattern.
	const std::string path = folder + "/b [1].world";
	Files::Replace(path, {1, 2, 3, 4});
	Files::Replace(path, {5, 6});
	CHECK(Files::Read(path) == std::vector<std::uint8_t>{5, 6});

	Files::Copy(path, folder + "/a.world");
	Files::Replace(folder + "/a.text", {});
	CHECK_THROWS(Files::Copy(path, folder + "/a.world"));
	const std::string link = folder + "/c.world";
	// The link points to itself, so following it fails, while listing still gives its name. The
	// list comes sorted.
	std::filesystem::create_symlink(link, link);
	CHECK(Files::List(folder, "*.world") == std::vector<std::string>{folder + "/a.world", path, link});
	CHECK_THROWS(Files::Read(link));

	// Replace also deletes old unfinished copies, but not recent ones, which another program may still be writing.
	for (const char *half : {".new-killed", ".new-writes"})
		Files::Replace(path + half, {1});
	std::filesystem::last_write_time(
		path + ".new-killed", std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
	Files::Replace(path, {5, 6, 7});
	CHECK(Files::List(folder, "*.new-*") == std::vector<std::string>{path + ".new-writes"});
	Files::Delete(path + ".new-writes");
	Files::Replace(path, {5, 6});

	Files::Delete(path);
	// Deleting what is already gone is no error.
	Files::Delete(path);
	CHECK(!Files::Exists(path));
	CHECK_THROWS(Files::Exists(link)); // a link to itself, so the answer is unknown
	// A link to nothing still exists as a link, though reading through it fails.
	std::filesystem::create_symlink("nowhere", path);
	CHECK(Files::Exists(path));
	CHECK_THROWS(Files::Read(path));
	CHECK_THROWS_WITH(Files::MakeFolder(path), doctest::Contains("a broken link"));
	CHECK_THROWS(Files::Replace(folder, {1}));
	// The folder "inner" is there but is not listed, so an unfinished copy left by the failed
	// Replace would be the one thing to show up.
	CHECK(Files::List(folder + "/..", "*").empty()); // the failure leaves nothing behind
}

TEST_CASE("files: a link stays a link when its file is replaced, and who could read that still can") {
	const std::string folder = std::getenv("TOLVAREN_DATA"), file = folder + "/synced/home", link = folder + "/home";
	Files::MakeFolder(folder + "/synced");
	Files::Replace(file, {1});
	// New files are for their owner alone. The wider rights set below differ from that, so they
	// survive a replacement only if they are carried over.
	constexpr std::filesystem::perms own{0600}, shared{0664};
	CHECK(std::filesystem::status(file).permissions() == own);
	std::filesystem::permissions(file, shared);
	// Two links in a row lead to the file, each with a target relative to its own folder: home to
	// synced/link, and that to synced/home.
	std::filesystem::create_symlink("home", folder + "/synced/link");
	std::filesystem::create_symlink("synced/link", link);
	Files::Replace(link, {2});
	CHECK(Files::Read(file) == std::vector<std::uint8_t>{2});
	CHECK(std::filesystem::status(file).permissions() == shared);

	// Changing the owner usually needs root. Elsewhere the call fails and this part is skipped.
	if (chown(file.c_str(), 4711, 4711) == 0) { // as root, who plays with somebody's worlds
		Files::Replace(link, {1});
		struct stat left;
		CHECK((stat(file.c_str(), &left) == 0 && left.st_uid == 4711));
	}

	// The owner and user 4711 may read and write, his group may not. Some drives cannot say that.
	constexpr const char *singleUsers = "system.posix_acl_access";
	constexpr std::array<std::uint32_t, 11> rights{
		2, 0x6'0001, ~0u, 0x6'0002, 4711, 0x4, ~0u, 0x6'0010, ~0u, 0x20, ~0u};
	if (setxattr(file.c_str(), singleUsers, rights.data(), sizeof rights, 0) == 0) {
		Files::Replace(link, {3});
		std::array<std::uint32_t, 11> kept{};
		getxattr(file.c_str(), singleUsers, kept.data(), sizeof kept);
		CHECK(kept == rights);

		// A folder that gives these rights to each new file opens no old one.
		removexattr(file.c_str(), singleUsers);
		// A new file made in this folder inherits these rights. The old file had none, so its
		// replacement must end up without the attribute, and reading it gives -1.
		setxattr((folder + "/synced").c_str(), "system.posix_acl_default", rights.data(), sizeof rights, 0);
		Files::Replace(link, {4});
		CHECK(getxattr(file.c_str(), singleUsers, nullptr, 0) == -1);
	}

	Files::Delete(file); // as if its drive were unplugged
	// The folder is still there, so a new file could be written. Replace must refuse instead, and
	// leave the link as it is.
	CHECK_THROWS(Files::Replace(link, {3}));
	CHECK(!Files::Exists(file));
	CHECK(std::filesystem::is_symlink(link));
}

TEST_CASE("files: the data folder lies below XDG_DATA_HOME, unless that is relative") {
	const std::string data = std::getenv("TOLVAREN_DATA"), home = std::getenv("HOME") ? std::getenv("HOME") : "";
	unsetenv("TOLVAREN_DATA");
	setenv("HOME", data.c_str(), 1);
	setenv("XDG_DATA_HOME", (data + "/shared").c_str(), 1);
	CHECK(engine::App::DataFolder() == data + "/shared/Tolvaren");
	// A relative path is passed over, and the default below HOME is used.
	setenv("XDG_DATA_HOME", "shared", 1);
	CHECK(engine::App::DataFolder() == data + "/.local/share/Tolvaren");
	unsetenv("XDG_DATA_HOME");
	setenv("HOME", home.c_str(), 1);
	setenv("TOLVAREN_DATA", data.c_str(), 1);
}
