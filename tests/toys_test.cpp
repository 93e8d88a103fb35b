// Toys: from a few lines of text to the model that the game loads.
#include <gtest/gtest.h>
#include <unistd.h>

#include <glm/gtx/intersect.hpp>
#include <sstream>

#include "engine/log.h"
#include "toys/assemble.h"
#include "toys/build.h"
#include "toys/make.h"

namespace {

namespace fs = std::filesystem;
using engine::Mesh, engine::MeshVertex, engine::Model;
using glm::vec3;

// Follows toys from their text through assembled pieces and meshes to packed bytes and built
// packages. Most tests are tables of short texts, each beside the points, colours or messages it
// must lead to, and run through the small helpers at the top. Meshes are examined by shooting rays
// at them or by counting their edges. The toys of the game itself are checked against triangle
// budgets and for holes, and the build tests run on a temporary folder.
const std::string colours = "colours red #ff0000 blue #0000ff\n";

// The colours are in a file of their own, so they don't shift the line numbers that error messages
// give for a.toy.
toys::Book BookOf(const std::string& text) { return toys::ReadBook({{"a.toy", text}, {"colours.toy", colours}}); }
Model Made(const std::string& lines) { return toys::MakeModel(BookOf("toy it\n" + lines), "it"); }

vec3 PointOf(const MeshVertex& vertex) { return {vertex.position.x, vertex.position.y, vertex.position.z}; }

// The first triangle of a mesh that a ray hits
struct Sight {
  const MeshVertex* vertex = nullptr;  // a vertex of that triangle; null if the ray hits nothing
  bool isFromBehind = false;
};

// Tries every triangle and keeps the nearest hit that isn't behind the start. Triangles that face
// away count too, as isFromBehind depends on them. The returned pointer leads into the mesh, so
// the mesh must outlive the Sight.
Sight Look(const Mesh& mesh, vec3 from, vec3 way) {
  Sight sight;
  float nearest = toys::faraway;
  for (size_t i = 0; i < mesh.indices.size(); i += 3) {
    auto corner = [&](size_t k) { return PointOf(mesh.vertices[mesh.indices[i + k]]); };
    const vec3 a = corner(0), b = corner(1), c = corner(2);
    glm::vec2 within;
    float distance = 0;
    if (!intersectRayTriangle(from, way, a, b, c, within, distance) || distance < 0 || distance > nearest) continue;
    nearest = distance;
    // In the game's axes, the cross product of a front face points away from the viewer, like the ray.
    sight = {&mesh.vertices[mesh.indices[i]], dot(cross(b - a, c - a), way) < 0};
  }
  return sight;
}

// The vertex that is visible from the front at this point, in the units of .toy files.
const MeshVertex& SeenFromFront(const Model& model, float x, float y) {
  // Toy files use 100 units for one world unit. The ray starts in front of the toy, at a negative
  // z, and goes towards positive z.
  const Sight sight = Look(model.fine, {x / 100, y / 100, -5}, {0, 0, 1});
  // Ends the test with a message instead of following a null pointer when the ray misses the toy.
  if (!sight.vertex) throw std::runtime_error("nothing is there");
  return *sight.vertex;
}

// Distance is negative inside a shape and positive outside, so each point needs only the check of
// a sign.
TEST(ToyWords, PlaceAndCombineShapes) {
  // Words work from left to right: a ball moved to 20 0 0 and then turned by 90 about z lands at
  // {0, 20, 0}, but turned first it stays at {20, 0, 0}. Copies multiply, so a row of 3 and a row
  // of 2 make 6 pieces. Melting joins two balls into one piece and fills the gap of 2 between
  // them.
  const struct {
    const char* lines;
    std::vector<vec3> inside, outside;
    size_t pieces = 1;
  } cases[] = {
      {"ball 10 20 30", {{9, 0, 0}, {0, 19, 0}, {0, 0, -29}}, {{11, 0, 0}, {8, 16, 0}}},
      {"box 10 20 30 round 0", {{9.5, 19.5, 29.5}}, {{11, 0, 0}}},
      {"box 10 20 30", {{9.5, 0, 0}}, {{9.5, 19.5, 29.5}}},
      {"disc 30 5", {{0, 4, 0}, {20, 0, 20}}, {{0, 6, 0}, {25, 0, 25}}},
      {"ring 30 5", {{0, 4, 30}, {-34, 0, 0}}, {{0, 0, 0}, {0, 6, 30}}},
      {"tube 0 0 0 10, 40 0 0 2", {{0, 9, 0}, {41, 0, 0}}, {{35, 5, 0}}},
      {"tube -40 0 0 2, 0 40 0 2, 40 0 0 2", {{0, 40, 0}, {-20, 25, 0}}, {{-20, 20, 0}}},
      {"lathe 0 0, 30 0, 0 60", {{0, 30, 0}, {0, 5, -24}}, {{0, 40, 15}, {0, -1, 0}}},
      {"slab 5, 0 0, 40 0, 0 40", {{10, 10, 4}}, {{10, 10, 6}, {25, 25, 0}, {-5, 10, 0}}},
      {"ball 5 at 20 0 0 turn 0 0 90", {{0, 20, 0}}, {{20, 0, 0}}},
      {"ball 5 turn 0 0 90 at 20 0 0", {{20, 0, 0}}, {{0, 20, 0}}},
      {"ball 5 at 0 20 0 turn 90 90 0", {{20, 0, 0}}, {{0, 0, 20}}},
      {"ball 5 at 10 0 0 size 2 1 1", {{29, 0, 0}}, {{20, 6, 0}}},
      {"ball 5 at 20 7 0 mirror", {{20, 7, 0}, {-20, 7, 0}}, {{0, 7, 0}}, 2},
      {"ball 2 row 3 10 0 0 row 2 0 10 0", {{0, 0, 0}, {20, 10, 0}}, {{30, 0, 0}}, 6},
      {"ball 2 at 0 0 20 around 4", {{20, 0, 0}, {0, 0, -20}}, {{14, 0, 14}}, 4},
      {"ball 2 at 0 0 20 scatter 1 0 90", {{0, 10, 17}}, {{0, 0, 20}}},
      {"box 20 2 2 spin row 2 0 0 10", {{18, 0, 0}, {-13, 12, 10}}, {{18, 0, 10}}, 2},
      {"ball 10 at -11 0 0 \n ball 10 at 11 0 0", {}, {{0, 0, 0}}, 2},
      {"ball 10 at -11 0 0 \n ball 10 at 11 0 0 melt 8", {{0, 0, 0}}, {}},
      {"ball 20 \n cut ball 10 at 20 0 0", {{5, 0, 0}}, {{15, 0, 0}}},
      {"ball 20 \n keep ball 10 at 20 0 0", {{15, 0, 0}}, {{5, 0, 0}, {25, 0, 0}}},
      {"ball 20 \n ball 10 at 40 0 0 mirror \n cut box 60 5 60", {{0, 0, 0}}, {{40, 0, 0}, {-40, 0, 0}}, 3},
      {"ball 50 \n tube 0 0 0 1, 0 0 20 1 at 30 0 0 stick", {{39, 0, 52}}, {{30, 0, 55}}, 2},
      {"ball 50 \n ball 5 stick \n cut box 60 5 60", {{0, 0, 50}}, {{0, 0, 0}}, 2},
      {"dot at 0 30 0 size .5 \n part dot \n ball 4 at 20 0 0", {{10, 15, 0}}, {{10, 18, 0}}},
      {"dot mirror \n cut box 60 1 60 \n part dot \n ball 4 at 20 0 0", {{-20, 2, 0}}, {{20, 0, 0}, {-20, 0, 0}}, 2},
  };
  for (const auto& [lines, inside, outside, count] : cases) {
    SCOPED_TRACE(lines);
    const std::vector<toys::Piece> pieces = Assemble(BookOf(std::string("toy it\n") + lines), "it");
    EXPECT_EQ(pieces.size(), count);
    for (vec3 at : inside) EXPECT_LT(Distance(pieces, at), 0) << at.x << " " << at.y << " " << at.z;
    for (vec3 at : outside) EXPECT_GT(Distance(pieces, at), 0) << at.x << " " << at.y << " " << at.z;
  }
}

TEST(ToyWords, SetColourAndGloss) {
  // The colours seen at x -10 and x 10. A cut surface takes the colour of the shape that cut it,
  // and a mirrored copy the second of two colours. The soft paint box begins at 40 - 30 = 10,
  // right at the second point, so red and blue mix there.
  const struct {
    const char *lines, *left, *right;
  } cases[] = {
      {"ball 20", "white", "white"},
      {"ball 8 red blue matt at -10 0 0 mirror", "red matt", "blue matt"},
      {"ball 20 red \n paint box 9 30 30 blue at 10 0 0", "red", "blue"},
      {"ball 9 red matt at -10 0 0 \n ball 9 at 10 0 0 melt 6", "red matt", "red matt"},
      {"ball 9 red at -10 0 0 \n ball 9 blue at 10 0 0 melt 6", "red", "blue"},
      {"ball 20 red \n cut ball 8 blue at 10 0 17", "red", "blue"},
      {"box 20 9 9 red \n keep ball 21 blue at 10 0 0", "blue", "red"},
      {"pair blue matt \n part pair \n ball 8 at -10 0 0 \n ball 8 red at 10 0 0", "blue matt", "red matt"},
      {"ball 20 red \n paint box 30 30 30 blue at 40 0 0 soft 18", "red", "purple"},
  };
  auto nameOf = [](const MeshVertex& vertex) {
    const auto [red, green, blue] = vertex.colour;
    // The order matters: white is the only one with much green, and is sorted out before red and
    // blue are told apart by the channel that they lack. What has both is purple.
    const std::string colour = green > 200 ? "white" : blue < 20 ? "red" : red < 20 ? "blue" : "purple";
    return colour + (vertex.gloss < 128 ? " matt" : "");
  };
  for (const auto& [lines, left, right] : cases) {
    const Model model = Made(lines);
    EXPECT_EQ(nameOf(SeenFromFront(model, -10, 0.3f)), left) << lines;
    EXPECT_EQ(nameOf(SeenFromFront(model, 10, 0.3f)), right) << lines;
  }
}

TEST(ToyWords, ReportErrorsWithFileAndLine) {
  // Line numbers include blank lines and comments. Independent mistakes are reported together, one
  // per line, while a complaint about the toy as a whole names the line of its heading.
  const std::pair<const char*, const char*> cases[] = {
      {"ball 5", "a.toy:1: expected \"toy\" or \"part\" before this line"},
      {"toy it\n\n// why\nball 5 rde", "a.toy:4: unknown word \"rde\""},
      {"toy it\nball 5 at 1.2.3 0 0", "a.toy:2: \"at\" takes x y z"},
      {"toy it\nball 5 6\nring 5 0",
       "a.toy:2: \"ball\" takes one size or three, above 0\n"
       "a.toy:3: \"ring\" takes a radius and a thickness, both above 0"},
      {"toy it\ntube 0 0 0 5, 1 1 1", "a.toy:2: \"tube\" takes two or more of: x y z radius"},
      {"toy it\nball 5 red 3", "a.toy:2: \"red\" takes no numbers"},
      {"toy it\nball 5 around 2.5", "a.toy:2: \"around\" takes a whole number of copies, 1 to 200"},
      {"toy it\nball 5 around 20 around 20", "a.toy:2: more than 200 copies"},
      {"toy it\nred at 0 0 0", "a.toy:2: the line needs a shape or a part"},
      {"toy it\nball 5 box 5", "a.toy:2: \"ball\" and \"box\" need a line each"},
      {"toy it\ncut paint ball 5", "a.toy:2: a line does only one of cut, keep and paint"},
      {"toy it\nball 5 soft 2", "a.toy:2: only paint can be soft"},
      {"part dot\nball 1\ntoy it\ncut dot", "a.toy:4: a part can only be placed and coloured"},
      {"toy it\nloop\npart loop\nloop", "a.toy:3: \"loop\" is a part of itself"},
      {"toy it", "a.toy:1: \"it\" has no lines"},
      {"toy\nball 5", "a.toy:1: a name is missing"},
      {"toy ../it\nball 5", "a.toy:1: a name is made of small letters"},
      {"toy ring\nball 5", "a.toy:1: \"ring\" is a reserved word"},
      {"toy it\nball 5\npart it\nball 5", "a.toy:3: \"it\" is already defined in a.toy:1"},
      {"toy it triangles 50000\nball 5",
       "a.toy:1: only \"triangles\" may follow the name, with a number from 100 to 12000"},
      {"colours mud #12345", "a.toy:1: expected a colour like #f4574a for \"mud\""},
      {"toy it\npaint ball 5", "a.toy:2: there is no earlier shape to cut, keep or paint"},
      {"toy it\nball 5\nball 1 at 9 0 0 stick", "a.toy:3: the shape doesn't touch the piece that it should stick to"},
      {"toy it\nball 5\ncut ball 9", "a.toy:1: \"it\" is all cut away"},
      {"toy it\nball 5000", "a.toy:1: \"it\" is far too large: a toy is about 100 across"},
      {"toy it triangles 100\nball 12 at 0 0 40 scatter 20 -90 90",
       "a.toy:1: \"it\" has too many details for 100 triangles"},
  };
  for (const auto& [text, complaint] : cases) {
    // Stays empty if nothing is thrown, so a mistake that goes unnoticed also fails the
    // comparison.
    std::string told;
    try {
      toys::MakeModel(BookOf(text), "it");
    } catch (const std::exception& error) {
      told = error.what();
    }
    EXPECT_EQ(told, complaint) << text;
  }
}

TEST(ToyModel, IsScaledToWorldUnitsAndFacesTheCamera) {
  // The larger ball covers x from -10 to 30 and z from 10 to 50. Divided by 100 and with z turned
  // around, this gives the low and high corners below.
  const Model model = Made("ball 20 at 10 0 30 \n ball 10 at 10 0 35");  // the second ball is inside the first
  EXPECT_LT(Length(model.low - engine::Vec(-0.1, -0.2, -0.5)), 0.01);
  EXPECT_LT(Length(model.high - engine::Vec(0.3, 0.2, -0.1)), 0.01);
  EXPECT_NEAR(model.bulk, 0.4, 0.01);
  EXPECT_GT(model.hull.size(), 30u);
  for (engine::Vec point : model.hull) EXPECT_NEAR(Length(point - model.Centre()), 0.2, 0.005);
  for (const MeshVertex& vertex : model.fine.vertices) {
    // Normals are stored as whole numbers up to 127. On a ball, the centre plus the normal times
    // the radius must give the vertex again; a vertex left over from the hidden inner ball would
    // be too far from there.
    const engine::Vec normal = engine::Vec(vertex.normal[0], vertex.normal[1], vertex.normal[2]) / 127;
    ASSERT_LT(Length(vertex.position - (model.Centre() + normal * 0.2f)), 0.005);
  }
}

TEST(ToyModel, HasNoCrackBetweenItsColours) {
  const Model model = Made("ball 30 red \n ring 30 8 blue melt 4 \n paint ball 6 blue scatter 5 30 90 stick");
  for (const Mesh* mesh : {&model.fine, &model.plain, &model.rough}) {
    using Point = std::array<float, 3>;
    // For each edge, how much more often it is used in this direction than in the other
    std::map<std::pair<Point, Point>, int> edges;
    for (size_t i = 0; i < mesh->indices.size(); i++) {
      // Edges are compared by position, not by index, since vertices at the same place may be
      // separate ones where two colours meet.
      const auto from = std::bit_cast<Point>(mesh->vertices[mesh->indices[i]].position);
      // The third corner of a triangle leads back to its first: index 5 is followed by 3.
      const auto to = std::bit_cast<Point>(mesh->vertices[mesh->indices[i % 3 == 2 ? i - 2 : i + 1]].position);
      // Two neighbouring triangles use their common edge in opposite directions, so the counts
      // cancel out to 0. An edge with a triangle on one side only is left with 1 and -1.
      edges[{from, to}]++, edges[{to, from}]--;
    }
    EXPECT_EQ(std::ranges::count_if(edges, [](const auto& edge) { return edge.second != 0; }), 0);
  }
}

TEST(ToyModel, IsDarkerInAHollow) {
  // The cutter reaches 30 deep from the front of the box at z 20 and is only 10 in radius, so the
  // first ray below ends deep in a narrow hole and the second on the open front.
  const Model cup = Made("box 30 30 20 \n cut ball 10 10 30 at 0 0 20");
  EXPECT_LT(SeenFromFront(cup, 0.3f, 0.3f).openness, 70);
  EXPECT_GT(SeenFromFront(cup, 27, 27).openness, 120);
}

TEST(ToyModel, IsRefusedIfItsBytesAreBroken) {
  Model model = Made("ball 5");
  const std::string bytes = Pack(model);
  // Packing the unpacked model must give the same bytes again, so nothing is lost or changed on
  // the way.
  EXPECT_EQ(Pack(engine::UnpackModel(bytes).value()), bytes);
  // Points past the end of the vertices. Pack writes it without complaint, and it is for
  // UnpackModel to notice it, as with a missing, an added and a changed byte.
  model.plain.indices[0] = 60000;
  for (const std::string& broken : {bytes.substr(0, bytes.size() - 1), bytes + "?", "?" + bytes.substr(1), Pack(model)})
    EXPECT_FALSE(engine::UnpackModel(broken));
}

// Looks at the toy's middle from all sides, and counts the rays that reach its inside through a hole.
int LooksIntoIt(const Model& model) {
  constexpr int looks = 60;
  const vec3 middle(model.Centre().x, model.Centre().y, model.Centre().z);
  int inside = 0;
  for (int i = 0; i < looks; i++) {
    const vec3 way = toys::Direction(i, looks);
    // Starts 3 world units from the middle, outside a toy that is about 1 across. If the first
    // triangle in the way shows its back, the ray has slipped in through a gap in the front.
    inside += Look(model.plain, middle - 3.f * way, way).isFromBehind;
  }
  return inside;
}

TEST(ToysOfTheGame, KeepTheirTriangleBudgetsAndHaveNoHoles) {
  const std::vector<std::string> names = engine::inside::NamesOfModels();
  // Without any names the loop below would check nothing and the test would still pass.
  ASSERT_FALSE(names.empty());
  for (const std::string& name : names) {
    SCOPED_TRACE(name);
    const Model& model = *engine::inside::ModelOf(name);
    const size_t budget = name == "tuft" ? 350 : name == "bin" ? 9000 : 900;
    // The fine mesh may have 3000 triangles even where the toy's own budget is smaller; the budget
    // applies in full to the plain mesh.
    EXPECT_LE(model.fine.Triangles(), std::max<size_t>(budget, 3000));
    EXPECT_LE(model.plain.Triangles(), budget);
    EXPECT_LE(model.rough.Triangles(), 200);
    EXPECT_TRUE(model.hull.size() >= 4 && model.hull.size() <= 40);
    EXPECT_EQ(LooksIntoIt(model), 0);
  }
}

TEST(ToysOfTheGame, AreNotFoundOutsideTheirFolder) {
  std::vector<std::string> errors;
  engine::ListenToLog([&](engine::LogLevel, const std::string& line) { return errors.push_back(line), false; });
  EXPECT_FALSE(engine::inside::ModelOf("../toys/duck"));
  // The listener refers to the local `errors`, so it has to go before the test returns.
  engine::ListenToLog({});
  EXPECT_EQ(errors, std::vector<std::string>{"Unknown toy \"../toys/duck\""});
}

// A folder of .toy files, and the packages built from it.
class ToyBuild : public testing::Test {
 protected:
  ToyBuild() { fs::create_directories(folder_ / "texts"); }
  ~ToyBuild() override { fs::remove_all(folder_); }

  // Returns the first word of each line of output, which is the name of a toy that was made, with "wrong" in front if
  // there were errors.
  std::string Build(const std::string& text, const cache::Cache& cache = cache::Cache(), const char* package = "one") {
    // Each call writes over the same file, so a test can change the text and build again into the
    // package left by the call before.
    cache::Write(folder_ / "texts/a.toy", text);
    std::stringstream told;
    std::string words = toys::Build(folder_ / package, folder_ / "texts", told, cache) ? "" : "wrong ";
    for (std::string line; std::getline(told, line);) words += fs::path(line.substr(0, line.find(' '))).filename();
    return words;
  }

  // The process id keeps test runs that happen at the same time out of each other's folders.
  const fs::path folder_ = fs::temp_directory_path() / ("calmo-toys-" + std::to_string(getpid()));
};

TEST_F(ToyBuild, RebuildsOnlyChangedToys) {
  const std::string toys = "toy pea\nball 5 green\ntoy pod\nseed\n";
  EXPECT_EQ(Build(toys + "colours green #00ff00\npart seed\nball 4"), "pea:pod:");
  // The order of the entries, a comment, indentation and 4.0 instead of 4 change nothing in the
  // toys, so none is made again.
  EXPECT_EQ(Build("colours green #00ff00 // fresh\n\npart seed\n  ball 4.0\n" + toys), "");
  // Only the pea uses green. In the next step the changed part belongs to the pod alone, so only
  // that one is rebuilt.
  EXPECT_EQ(Build(toys + "colours green #00ee00\npart seed\nball 4"), "pea:");
  EXPECT_EQ(Build(toys + "colours green #00ee00\npart seed\nball 3"), "pod:");
  // A different tool name makes both toys out of date, although the text is the same.
  EXPECT_EQ(Build(toys + "colours green #00ee00\npart seed\nball 3", cache::Cache("a newer tool")), "pea:pod:");
  EXPECT_FALSE(fs::exists(folder_ / "one/toys/seed.model"));

  EXPECT_EQ(Build("toy pea\npaint ball 5\ntoy pip\nball 2"), "wrong a.toy:2:pip:");
  // The broken toy is reported again at each build, while the sound one is already up to date.
  EXPECT_EQ(Build("toy pea\npaint ball 5\ntoy pip\nball 2"), "wrong a.toy:2:");
  // The pod is no longer in the text, so its model must be gone from the package.
  EXPECT_FALSE(fs::exists(folder_ / "one/toys/pod.model"));
}

TEST_F(ToyBuild, OutputIsReproducibleAndCached) {
  const std::string text = colours + "toy it\nball 9 red\nball 5 blue at 8 0 0 melt 2\nring 9 2";
  const cache::Cache shared("tool", folder_ / "cache");
  EXPECT_EQ(Build(text, shared, "one"), "it:");
  // The second package is empty, but its toy comes from the shared cache, so none is reported as
  // made.
  EXPECT_EQ(Build(text, shared, "two"), "");
  // Made again without the shared cache, so the comparison below covers a copied model as well as
  // a freshly computed one.
  EXPECT_EQ(Build(text, cache::Cache(), "three"), "it:");
  for (const char* other : {"two", "three"})
    EXPECT_EQ(cache::Read(folder_ / other / "toys/it.model"), cache::Read(folder_ / "one/toys/it.model"));
}

}  // namespace
