/** Jest can't load a module in the middle of a test by itself. */
const importByRequire = ({ template }) => ({
  visitor: {
    Import({ parentPath }) {
      const [module] = parentPath.node.arguments;
      parentPath.replaceWith(
        template.expression.ast`Promise.resolve().then(() => require(${module}))`,
      );
    },
  },
});

module.exports = (api) => {
  api.cache(true);
  return { presets: ['babel-preset-expo'], env: { test: { plugins: [importByRequire] } } };
};
