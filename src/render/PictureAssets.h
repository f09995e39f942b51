#pragma once

#include <string>

namespace engine {
class Font;
class Shader;
class Texture;
enum class Filter;
} // namespace engine

namespace tolvaren {

class BatchTextureAtlas;

// The pictures, shaders and the font that the game draws with, all kept for good.
class PictureAssets {
public:
	// For a missing picture, returns standIn, or throws if that is null. The first load decides the filter.
	static engine::Texture &LoadTexture(const std::string &path, engine::Filter filterMode);
	// Uses defaultShader if `shader` is null.
	static const BatchTextureAtlas &LoadTextureAtlas(
		const std::string &path, int cellSize, engine::Shader *shader = nullptr);
	// The cells of `atlas` with defaultObstacleShader, which draws what stops light.
	static const BatchTextureAtlas &LoadCopyLightObstacle(const BatchTextureAtlas &atlas);

	static inline engine::Shader *defaultShader = nullptr;
	static inline engine::Shader *tileShader = nullptr; // cheaper, for quads that are never rotated
	static inline engine::Shader *lowShader = nullptr;
	static inline engine::Shader *unlitShader = nullptr;
	static inline engine::Shader *defaultWaterShader = nullptr;
	static inline engine::Shader *defaultObstacleShader = nullptr;
	static inline engine::Shader *defaultLightShader = nullptr;
	static inline const BatchTextureAtlas *defaultShadowTexture = nullptr;
	static inline const BatchTextureAtlas *defaultLightTexture = nullptr;
	static inline engine::Font *defaultFont = nullptr;
	// Replaces missing pictures in play. Large, so that it mostly has the cell asked for.
	static inline engine::Texture *standIn = nullptr;

	// Fills the fields above except standIn, when the game starts.
	static void LoadDefaultPictures();
};

} // namespace tolvaren
